#pragma once
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/drawing/Camera.h"

/// A panel on a canvas on the screen that stays by something in the world: larger when that is near, hidden when it is
/// far away, behind the camera or blurred, and always within the screen. With a canvas of its own, nearer ones cover
/// others.
class ScreenSpaceBillboard : public Component {
 public:
  Ref<Object> mainTransform;    // the panel
  Ref<Object> followTransform;  // what it stays by, unless that is a place
  Vector3 worldspaceOffset;
  Vector2 screenSpaceOffset;                     // in canvas units
  float cameraDistLow = 1, cameraDistHigh = 25;  // between them its size changes
  float maxCameraDistance = 45;
  float scaleLow = 0, scaleHigh = 1;                 // added to its size far away and near
  std::vector<Ref<CanvasArea>> referenceTransforms;  // the parts that must stay on the screen; of texts, their letters
  bool leavesWithThing = false;                      // when that leaves the picture, instead of waiting at its edge
  float screenMargin = 16;                           // so far from its edges, in the canvas's measures
  float lowerMargin = 16;                            // from the lower one, where the bar with the dogs may lie
  FIELDS(mainTransform, followTransform, worldspaceOffset, screenSpaceOffset, cameraDistLow, cameraDistHigh,
         maxCameraDistance, scaleLow, scaleHigh, referenceTransforms, leavesWithThing, screenMargin, lowerMargin)

  virtual void AwakeBehavior();
  virtual void StartBehavior() { UpdateBillboard(false); }
  virtual void FixedUpdateBehavior() { UpdateBillboard(false); }
  virtual void SetFollowPosition(Vector3 position);
  /// The base does not care for `force`; who saves itself the work most of the time does.
  virtual void UpdateBillboard(bool force);

  void SetFollowTransform(Ref<Object> follow);
  Vector3 GetAssociatedPosition() const;
  /// Moves it no farther than it must so that its parts are on the screen and, if there is room, clear of these areas.
  void LockToScreen(const std::vector<Rect>& taken = {});
  void ClearReferenceTransforms() { referenceTransforms.clear(); }
  void AddReferenceTransform(Ref<CanvasArea> part) { referenceTransforms.push_back(part); }

  void Created() override { AwakeBehavior(); }
  void Begin() override { StartBehavior(); }
  /// When everything has moved, the camera too, so that it never trembles.
  static constexpr int order = 200;
  void AfterFrame() override { FixedUpdateBehavior(); }

 private:
  bool IsInPicture(Vector3 place) const;

  float defaultScale = 1;
  std::optional<Vector3> followPos;
  Ref<CanvasGroup> group;  // hides the panel
  Ref<Camera> cameraRef;
};
