#pragma once
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"

class ScalableUIComponent;

/// Something before the UI camera that stays by a thing in the world. Those of nearer things cover those of farther
/// ones.
class Indicator : public Component {
 public:
  std::vector<Ref<Renderer>> baseText, baseGraphics;  // texts cover their own graphics
  int defaultDepth = 1;
  float yOffset = 3;            // above the thing's middle
  Ref<Object> followTransform;  // the thing; it goes with it
  FIELDS(baseText, baseGraphics, defaultDepth, yOffset, followTransform)

  virtual void AwakeBehavior();
  virtual void StartBehavior();
  virtual void UpdateIndicator() { Follow(); }
  virtual void UpdateDepth();

  void SetFollowTarget(Ref<Object> target);
  void SetInitialPos();

  void Created() override { AwakeBehavior(); }
  void Begin() override { StartBehavior(); }
  static constexpr int order = 200;  // when the camera has moved
  void AfterFrame() override { UpdateIndicator(); }

 protected:
  int GetDepth() const;

  Ref<ScalableUIComponent> uiComponentRef;
  Ref<Camera> uiCam, mainCam;
  Ref<Object> holderRef;  // its first child, which is hidden when the thing is behind the camera

 private:
  void Follow();
};
