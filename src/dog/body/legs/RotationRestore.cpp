#include "dog/body/legs/RotationRestore.h"

#include "core/util/AngleUtil.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/hub/ObjectStatusUtil.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/physics/PhysicalAnimationUtil.h"
#include "engine/scene/World.h"

static constexpr float maxRotBase = 70;               // degrees a step at full strength
static constexpr float restoreTorqueMultiplier = 30;  // N m a degree
static constexpr float maximumCorrectionVal = 10;     // radians a second; nothing helps a trunk that spins faster
static constexpr float restoreFlipMultiplier = 0.1f;  // of a torque that works against the swing of the trunk
static constexpr float proppedAfter = 0.8f;           // seconds; longer than any stride
static constexpr float proppedRestoreShare = 0.05f;   // with more, the dog rocks from one end to the other

void RotationRestore::Created() {
  targetRotation = object->LocalPose().rotation.Angles();
  legBody = object->Get<Body>();
  const Ref<Joint> joint = object->Get<Joint>();
  if (!joint || !joint->settings.connected) return;
  yReferenceObj = joint->settings.connected->object;  // the hip, which in turn hangs from the trunk
  if (const Ref<Joint> next = yReferenceObj->Get<Joint>(); next && next->settings.connected)
    yReferenceObj = next->settings.connected->object;
  connectedRigidbody = yReferenceObj->Get<Body>();
}

Vector3 RotationRestore::GetTargetRotation() const {
  const Vector3 target{targetRotation.x, yReferenceObj->Rotation().Angles().y, targetRotation.z};
  return target + targetRotMod.value_or(Vector3{});
}

float RotationRestore::GetDistanceFromTargetRotation() const {
  return AngleBetween(object->Rotation(), Quaternion::FromAngles(GetTargetRotation()));
}

Vector3 RotationRestore::RelativeAngularVelocity() const {
  return object->Rotation().Inverse() * connectedRigidbody->AngularVelocity();
}

/// A foot that has slipped onto its heel or toe does not count as grounded, so neither the gait nor the return to rest
/// would move its leg again: an upright dog would stay in the splits for good.
bool RotationRestore::IsPropped() const {
  if (ungroundedTime <= proppedAfter || !controllerRef->IsValidRotation()) return false;
  return ObjectStatusUtil::CheckCustomPositionCollision(*controllerRef->GetFootForLeg(*object), {0, -1, 0}, {},
                                                        0.02f * controllerRef->GetScale());
}

void RotationRestore::FixedUpdateRestore(Vector3 multiplier) {
  if (!connectedRigidbody) return;
  const bool isGrounded = controllerRef->IsLegGrounded(*object);
  // A leg that fell asleep against this very torque has come as far as it can. Pushing on would only wake the dog.
  if (isGrounded && !targetRotMod && legBody->IsAsleep()) return;
  ungroundedTime = isGrounded ? 0 : ungroundedTime + StepSeconds();
  if (!isGrounded && !targetRotMod) {
    const bool isOpen = forcedRestorationOverrideTimer > 0 && !object->world.random.Chance(0.1f);
    if (!isOpen) multiplier = IsPropped() ? controllerRef->GetDefaultRestoreMod() * proppedRestoreShare : Vector3{};
  }
  forcedRestorationOverrideTimer = std::max(forcedRestorationOverrideTimer - StepSeconds(), 0.f);
  if (multiplier == Vector3{}) return;

  if (!limbRef) limbRef = object->Get<Limb>();
  const Vector3 target = GetTargetRotation(), now = GetCurrentRotation();
  const float largest = limbRef->GetLimbStrength(true) * maxRotBase;
  const auto Speed = [&](float wanted, float from, float to) {
    const float error = AngleUtil::GetAngleDiff(from, to);
    return wanted * error > largest ? largest / error : wanted;
  };
  const Vector3 speed{Speed(multiplier.x, now.x, target.x), Speed(multiplier.y, now.y, target.y),
                      Speed(multiplier.z, now.z, target.z)};
  Vector3 torque = PhysicalAnimationUtil::GetTorqueForTargetAngle(now, target, speed, restoreTorqueMultiplier);
  if (torque == Vector3{}) return;

  const Vector3 swing = RelativeAngularVelocity();
  if (swing.Length() > maximumCorrectionVal) return;
  if (!isGrounded) {
    if (torque.x * swing.x < 0) torque.x *= -restoreFlipMultiplier;
    if (torque.y * swing.y < 0) torque.y *= -restoreFlipMultiplier;
    if (torque.z * swing.z < 0) torque.z *= -restoreFlipMultiplier;
  }
  controllerRef->TorqueLeg(*object, torque,
                           {.modifyLegStrength = true, .damping = TorqueDamping::RoomLeft, .dampX = false});
}
