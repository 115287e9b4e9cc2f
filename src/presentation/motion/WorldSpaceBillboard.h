#pragma once
#include "engine/drawing/Camera.h"

/// A panel in the world that stands by something and faces the main camera.
class WorldSpaceBillboard : public Component {
 public:
  Vector3 worldspaceOffset;                  // x and y in the world; z away from the camera
  std::vector<Ref<Object>> yOnlyBillboards;  // parts that stay upright
  Ref<Object> holderTransform;               // what is moved; its own object when there is none
  Ref<Object> followTransform;
  FIELDS(worldspaceOffset, yOnlyBillboards, holderTransform, followTransform)

  virtual void AwakeBehavior();
  virtual void StartBehavior() { UpdateBillboard(); }
  virtual void UpdateBillboard();
  void SetFollowTransform(Ref<Object> follow);

  void Created() override { AwakeBehavior(); }
  void Begin() override { StartBehavior(); }
  /// When everything has moved, the camera too, so that it never trembles.
  static constexpr int order = 200;
  void AfterFrame() override { UpdateBillboard(); }

 protected:
  Ref<Camera> mainCam;
};
