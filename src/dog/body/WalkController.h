#pragma once
#include "engine/scene/Object.h"

class LegController;

/// Walks a dog by looping torque curves on every leg and on both trunk halves. It sits on the dog's root; the hub adds
/// it, and calls UpdateWalk in each physics step of a dog in walking mode.
class WalkController : public Component {
 public:
  void UpdateWalk(bool debugWalk);

  /// In each physics step of a dog that does not walk.
  void ResetLimbsAngularDrag() {}

  /// The gait is raising this leg, so its foot must not be pressed down.
  bool IsLegMovingUp(Object& /*leg*/) const { return false; }

  void Created() override;

 private:
  Ref<LegController> legControllerRef;
};
