#pragma once
#include "engine/drawing/effects/Particles.h"

/// Plays its particles when something comes into its trigger. The mesh on the same object, which shows designers where
/// the trigger is, is not seen.
class LoveBurst : public Component {
 public:
  void Created() override;
  void TriggerEntered(Collider& other) override;

 private:
  Ref<Particles> particleSystemRef;
};
