#pragma once
#include "engine/physics/Body.h"

class LegController;
class Limb;

/// Swings a leg back to the pose in which it was built. A standing leg always returns; one in the air only inside a
/// short window that an attempt to stand up opens, or while a target modifier is set; one that is propped on the edge
/// of its foot creeps back. It sits on the leg; the hub adds it and drives it.
class RotationRestore : public Component {
 public:
  Ref<LegController> controllerRef;

  /// One physics step. The multiplier says about which axes, and how much, the leg returns.
  void FixedUpdateRestore(Vector3 multiplier);

  /// Lets a leg in the air straighten for some seconds.
  void AllowRestorationOverride(float seconds) { forcedRestorationOverrideTimer = seconds; }

  /// Turns the rest pose, to roll over.
  void SetTargetRotMod(Vector3 modifier) { targetRotMod = modifier; }
  void ClearTargetRotMod() { targetRotMod.reset(); }

  Vector3 GetCurrentRotation() const { return object->Rotation().Angles(); }
  Vector3 GetTargetRotation() const;
  /// In degrees.
  float GetDistanceFromTargetRotation() const;

  void Created() override;

 private:
  bool IsPropped() const;
  Vector3 RelativeAngularVelocity() const;

  Vector3 targetRotation;  // the rest pose
  std::optional<Vector3> targetRotMod;
  Ref<Object> yReferenceObj;  // the trunk half whose yaw the leg follows
  Ref<Body> legBody, connectedRigidbody;
  Ref<Limb> limbRef;
  float forcedRestorationOverrideTimer = 0, ungroundedTime = 0;
};
