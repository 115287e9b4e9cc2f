#pragma once
#include "engine/drawing/Camera.h"

/// Keeps a scene's screens, and knows how large they may be. The UI camera always sees the same height; screens are
/// laid out for 16:9 and keep to the largest such area in the middle of what it sees.
class GUIManagerBase : public Component {
 public:
  static constexpr float aspectX = 16, aspectY = 9;
  static constexpr float imagePPU = 100;  // pixels of a screen's pictures in one unit
  static constexpr float baseGUIScale = 1;
  static constexpr Vector2 defaultAssetResolution{2048, 2048};
  static constexpr Vector2 UIAspectResolution{1152, 1152};  // as laid out, in pixels: 9/16 of that
  static constexpr Vector2 targetScreenResolution = UIAspectResolution;

  /// Told when the curtain is up after a change of scenes.
  virtual void OnSceneTransitionFinished() {}
  virtual void Initialize();
  virtual void UpdateFunctionality() {}

  void UpdateOrthoSize();

  // --- what the UI camera sees, in its units

  static Ref<Camera> UICamera();
  static Vector2 GetAbsoluteScreenSize();  // in pixels
  static Vector2 GetAspectFromXY(float x, float y);
  static Vector2 GetAspectSize();       // all of it
  static Vector2 GetIdealAspectSize();  // a 16:9 screen of that height
  /// The safe area: the largest 16:9 rectangle in it.
  static Vector2 GetResolutionClampedAspectSize() { return ClampToIdealAspect(GetAspectSize()); }
  static Vector2 ClampToIdealAspect(Vector2 size);

  void Created() override { Initialize(); }
  void EachFrame() override { UpdateFunctionality(); }

 protected:
  Ref<Camera> UI_Cam;
};
