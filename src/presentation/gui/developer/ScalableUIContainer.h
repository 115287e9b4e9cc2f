#pragma once
#include "presentation/gui/developer/ScreenShape.h"
#include "presentation/gui/developer/UICoreBase.h"

/// A screen before the UI camera: a background that grows in, bars that slide in where the window is wider or higher
/// than 16:9, and then the screen's own pieces. It follows the window's size.
///
/// One that contains itself has no background and no bars. It only fits an object that is there already to the window.
class ScalableUIContainer {
 public:
  enum class AnchorType { TOP, RIGHT, BOTTOM, LEFT };

  ScreenMaterial bgMat, barMat;
  Template mainUIObjectBlueprint;  // with a UICoreBase
  bool sphericalBG = false;        // round, and larger than the safe area
  bool containSelf = false;
  std::vector<AnchorType> anchors;  // edges of the window to which one that contains itself is pushed
  float baseZPosOffset = 5;         // its distance from the UI camera
  float bgScaleInTime = 0.15f, bgScaleOutTime = 0.1f, barEaseInTime = 0.15f, barEaseOutTime = 0.1f;
  FIELDS(bgMat, barMat, mainUIObjectBlueprint, sphericalBG, containSelf, anchors, baseZPosOffset, bgScaleInTime,
         bgScaleOutTime, barEaseInTime, barEaseOutTime)

  /// `owner` is the component that has the container, which ends with it. `mainUIObjectCreatedCallback` is told between
  /// the making of the screen's object and the loading of its pieces.
  void Load(Ref<Component> owner, LoadCallback loadCallback, LoadCallback mainUIObjectCreatedCallback);
  void Unload(LoadCallback callback);
  void LoadSelfContainer(Ref<Component> owner, Ref<Object> selfTransform);

  /// Fits it to the window when that has another size, or anyway.
  void CheckResize(bool forceResize);
  /// Shrinks it as the main camera moves away from something.
  void CheckCamScale(float defaultDist, const Ref<Object>& refTransform);
  static float GetDistanceScale(float defaultDist, const Ref<Object>& refTransform);

  void SetBaseZPosOffset(float newOffset) { baseZPosOffset = newOffset; }
  Ref<Object> GetMainUIObject() const { return mainUIObject; }
  Ref<Object> GetBGTransform() const { return bgObject; }

 private:
  /// The bars above, below, right and left, in that order.
  using Bars = std::array<Ref<Object>, 4>;
  Ref<Object> CreateShape(const std::string& name, const ScreenMaterial& material, bool isRound) const;
  Vector3 BackgroundScale() const;
  void PlaceBars();
  void MakeHolder(Ref<Object> parent);
  void LoadElements();
  void AllElementsUnloadedCallback();
  void BGGraphicsEasedOutCallback();
  static void Slide(const Bars& bars, bool isIn, float seconds, const Callback& done);
  Callback Mine(Callback call) const { return IfHere(owner, std::move(call)); }

  Ref<Component> owner;
  Ref<Object> container, bgObject, mainUIObject;
  Bars bars;
  Vector3 UIBlueprintScale{1, 1, 1};
  Vector3 defaultScale;  // of the background, when it was loaded
  LoadCallback loadedCallback, unloadedCallback, currentMainUIObjectCreatedCallback;
  ElementStatus currentStatus = ElementStatus::UNLOADED;
  Vector2 previousScreenSize;
};

/// Has a screen, and shows and hides it.
class ScalableUIContainerLoader : public Component {
 public:
  ScalableUIContainer container;
  std::optional<float> zPos;  // in place of the container's own distance from the UI camera
  FIELDS(container, zPos)

  void LoadContainer(LoadCallback loadCallback, LoadCallback mainUIObjectCreatedCallback = {});
  void UnloadContainer(LoadCallback unloadCallback);
  Ref<Object> GetMainUIObject() const { return container.GetMainUIObject(); }

  void EachFrame() override;

 private:
  void Finish(ElementStatus status);

  LoadCallback callback;
  ElementStatus currentStatus = ElementStatus::UNLOADED;
};

/// Fits its object, which is laid out for 16:9, to the window.
class ScalableUIComponent : public Component {
 public:
  bool relativeToMainCam = false;  // becomes smaller as the main camera moves away from `refTransform`
  Ref<Object> refTransform;
  float defaultDist = 25;
  std::vector<ScalableUIContainer::AnchorType> anchors;
  FIELDS(relativeToMainCam, refTransform, defaultDist, anchors)

  Ref<Object> GetBGTransform() const { return container.GetBGTransform(); }
  float GetDistanceScale() const { return ScalableUIContainer::GetDistanceScale(defaultDist, refTransform); }

  void Created() override;
  void Removed() override;
  void EachFrame() override;

 private:
  ScalableUIContainer container;
};
