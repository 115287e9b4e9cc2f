#pragma once
#include "engine/scene/Template.h"

class Image;

/// A round gauge that fills as goop is mixed. Each rise gives it a spin; a full one spins for ever.
class GoopMixerGUI : public Component {
 public:
  /// From 0 to 1.
  void UpdateGoopMixer(float percentage);
  void ResetGoopMixer();
  /// For a button: a fifth more, and from the start when it is full.
  void Stir() { UpdateGoopMixer(mixerTarget < 1 ? mixerTarget + 0.2f : 0); }
  CALLS(ResetGoopMixer, Stir)

  void EachFrame() override;

 private:
  void Fill();

  Ref<Image> mixerGraphic;
  Ref<Object> mixerHolder;  // what spins
  Color standardMixColor, fullyMixedColor;
  Ref<Object> startText, successText;
  float torqueMultiplier = 100;
  float maximalVel = -4000;  // degrees a second
  float startPercentage = 0.1f, standardAngularDrag = 0.05f;
  float mixerTarget = 0, mixerIncreaseRate = 0.2f;  // a second
  FIELDS(mixerGraphic, mixerHolder, standardMixColor, fullyMixedColor, startText, successText, torqueMultiplier,
         maximalVel, startPercentage, standardAngularDrag, mixerTarget, mixerIncreaseRate)

  float angle = 0, spin = 0;  // degrees, and so many a second
};
