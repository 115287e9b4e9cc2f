#pragma once
#include "dog/actions/toys/SwitchedDevice.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/sound/PlayingSound.h"

/// A television. It has never had a programme, but its picture rolls, and dogs find that gripping.
class InteractableTV : public SwitchedDevice {
 public:
  bool HasCustomInteractionPoint() const override { return true; }
  Ref<Object> GetInteractionPointTransform() const override { return interactionPointTransform; }
  Ref<Object> GetFocusTransform() override { return focusTransform; }

  void EachFrame() override;

 private:
  void OnSwitched(bool silently) override;

  std::shared_ptr<Material> TVOffMaterial, TVOnMaterial;
  Ref<MeshRenderer> screenRenderer;
  Ref<Object> focusTransform, interactionPointTransform;
  std::string tvOnSound = "tv_turn_on", tvOffSound = "tv_turn_off", tvLoopSound = "tv_static_loop";
  Vector2 scrollSpeedMin{0, 0.05f}, scrollSpeedMax{0, 0.5f};  // pictures a second
  Vector2 horizontalTrackingSpeed{0.001f, 0};
  float speedUpdateRate = 1;
  float speedSwitchTimerMin = 0.25f, speedSwitchTimerMax = 3;  // seconds
  FIELDS_AND(InteractableBase, TVOffMaterial, TVOnMaterial, screenRenderer, focusTransform, interactionPointTransform,
             tvOnSound, tvOffSound, tvLoopSound, scrollSpeedMin, scrollSpeedMax, horizontalTrackingSpeed,
             speedUpdateRate, speedSwitchTimerMin, speedSwitchTimerMax)

  PlayingSound tvSoundObject;
  Vector2 offset, currentScrollSpeed, currentScrollSpeedTarget;
  float currentTimeUntilSpeedSwitch = 0;
};
