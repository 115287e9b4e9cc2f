// The way of a torque from whoever asks for it to a part of the dog.
#include "dog/body/hub/LegController.h"
#include "core/util/AngleUtil.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/physics/PhysicalAnimationUtil.h"

void LegController::TorqueLeg(Object& leg, Vector3 torque, const TorqueUse& use) {
  const LegStructure* found = FindLeg(leg);
  if (!found) return;
  Limb& limb = *found->limb;
  if (!use.rawTorque) {
    torque *= limb.GetLimbStrength(use.applyLimbCompensation);
    if (use.modifyLegStrength) limb.OnTorqueExherted(torque);
    if (use.restoreTension) limb.OnLimbMovement();
    torque = limb.ModifyTorqueFromJointLimits(torque, use);
  }
  AddCalculatedTorque(leg, torque * GetGirthAndScaleMod(found->attachedBody == bodyFront));
}

void LegController::TorqueBody(Object& part, Vector3 torque, const TorqueUse& use) {
  if (use.rawTorque) return AddCalculatedTorque(part, torque * scaleMod);
  torque *= GetShareOfMissingLegs(part);

  // The legs that carry the part.
  const auto EachCarrier = [&](auto action) {
    for (const LegStructure& leg : allLegStructures) {
      if (leg.attachedBody == &part || leg.foot == &part) action(*leg.limb);
      if (leg.foot == &part && leg.parallelStructureIndex >= 0)
        action(*allLegStructures[leg.parallelStructureIndex].limb);
    }
  };
  int carriers = 0;
  EachCarrier([&](Limb&) { ++carriers; });
  if (carriers > 0) {
    const float strength = GetBodyStrength(part, use.applyLimbCompensation);
    torque *= strength == 0 ? 0 : (strength + 2) / 4;
    if (use.modifyLegStrength) EachCarrier([&](Limb& limb) { limb.OnTorqueExherted(torque * 0.25f); });
    if (use.damping != TorqueDamping::None) {
      Vector3 sum;
      EachCarrier([&](Limb& limb) { sum += limb.ModifyTorqueFromJointLimits(torque, use); });
      torque = sum * (1 / float(carriers));
    }
  }
  AddCalculatedTorque(part, torque * scaleMod);
}

void LegController::AddCalculatedTorque(Object& target, Vector3 torque) {
  for (Part& part : parts)
    if (part.object == &target) part.torque += torque;
}

/// A half with no leg on one side is harder to move, and one without any even more.
float LegController::GetShareOfMissingLegs(Object& part) const {
  if (bodyFront != &part && bodyBack != &part) return 1;
  return 0.5f + 0.25f * float(CountSidesWithLegs(part));
}

void LegController::MoveLegs(const std::vector<Ref<Object>>& legs, Vector3 torque) {
  for (const Ref<Object>& leg : legs)
    if (leg)
      TorqueLeg(*leg, torque,
                {.applyLimbCompensation = true,
                 .modifyLegStrength = true,
                 .restoreTension = true,
                 .damping = TorqueDamping::RoomLeft});
}

void LegController::MoveBodies(const std::vector<Ref<Object>>& bodies, Vector3 torque) {
  for (const Ref<Object>& body : bodies)
    if (body)
      TorqueBody(*body, torque,
                 {.applyLimbCompensation = true, .modifyLegStrength = true, .damping = TorqueDamping::RoomLeft});
}

bool LegController::IsOffBalance(Object& body, float xDiffAngle) const {
  return AngleUtil::GetAngleDiff(0, body.Rotation().Angles().x) > xDiffAngle;
}

void LegController::StabilizeBody(Object& body, float xDiffAngle, float dampingMultiplier) {
  if (IsOffBalance(body, xDiffAngle)) return;
  TorqueBody(body,
             PhysicalAnimationUtil::GetTorqueForTargetAngle(body.Rotation().Angles(), {}, {1, 0, 0}, dampingMultiplier),
             {.applyLimbCompensation = true});
}

void LegController::TorqueBodyTowardsPoint(Object& body, Vector3 point, float dampingMultiplier) {
  if (IsOffBalance(body, 35)) return;
  const Vector3 now = body.Rotation().Angles();
  const float yaw = AngleUtil::GetYFacingAngle(point, body.Position());
  if (std::abs(AngleUtil::AngleSubtract(yaw, now.y)) > 45) return;
  TorqueBody(body,
             PhysicalAnimationUtil::GetTorqueForTargetAngle(now, {now.x, yaw, now.z}, {0, 1, 0}, dampingMultiplier),
             {.applyLimbCompensation = true});
}
