#include "dog/body/walking/WalkController.h"

#include "core/util/AngleUtil.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/hub/TightSpot.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/walking/TurnInPlace.h"
#include "dog/genome/gait/WalkGenome.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/scene/World.h"
#include "home/construction/NodeAssociationController.h"

void WalkController::Created() {
  const auto Find = [&]<class T>(Ref<T>& ref) { ref = object->GetOrAdd<T>(); };
  legControllerRef = object->Get<LegController>();
  Find(aiRef);
  Find(nodeRef);
  Find(turnRef);
}

// --- the gait's groups

static AnimationState StateOf(const std::array<Curve, 3>& curves, Vector3 multiplier) {
  AnimationState state{.torque = curves};
  const float factors[] = {multiplier.x, multiplier.y, multiplier.z};
  for (int axis = 0; axis < 3; ++axis)
    for (Curve::Key& key : state.torque[axis].keys) key.value *= factors[axis];
  return state;
}

void WalkController::UpdateWalkingCurves(const WalkCurves& curves) {
  walkingGroups.clear();
  walkingGroupsBody.clear();
  for (const WalkingGroup& walking : legControllerRef->walkForwardGroups) {
    LegGroup group;
    group.legs = walking.legs;
    group.groundedRequirements = walking.groundedRequirements;
    group.initialOffset = walking.offset;
    group.inMotionAngularDrag = walkDrag;
    if (groundedWalkReqs) {
      group.groundedRequirements.clear();
      for (const Ref<Object>& leg : group.legs)
        group.groundedRequirements.push_back(legControllerRef->GetFootForLeg(*leg));
      group.groundedRequirementsMode = GroundedMode::OnZDirSwitch;
    }
    // At full strength a dog stumbles over a leg without its partner.
    const float share = legControllerRef->GetParallelLeg(*walking.legs.front()) ? 1 : 0.6f;
    group.animationStates = {
        StateOf(curves.legs, walking.multiplier * (walking.jiggleTorque ? curves.jiggle : 1) * share)};
    group.Initialize();
    walkingGroups.push_back(group);
  }
  // The trunk sways: the back half follows the front one by half a cycle. A dog that drags a half would throw itself
  // off its feet.
  const auto HasLegs = [&](const Ref<Object>& half) { return legControllerRef->GetLegCountForBodySegment(*half) > 0; };
  if (!HasLegs(legControllerRef->bodyFront) || !HasLegs(legControllerRef->bodyBack)) return;
  const auto AddHalf = [&](const Ref<Object>& half, const Curve& curve, float offset) {
    LegGroup group;
    group.legs = {half};
    group.initialOffset = offset;
    group.animationStates = {StateOf({Curve(), Curve(), curve}, {0.5f, 0.5f, 0.5f})};
    group.Initialize();
    walkingGroupsBody.push_back(group);
  };
  AddHalf(legControllerRef->bodyFront, curves.bodyFront, 0);
  AddHalf(legControllerRef->bodyBack, curves.bodyBack, 0.5f);
}

void WalkController::ResetLimbsAngularDrag() {
  for (LegGroup& group : walkingGroups) group.ResetLimbsAngularDrag();
}

bool WalkController::IsLegMovingUp(Object& leg) const {
  return legControllerRef->IsWalking() && std::ranges::any_of(walkingGroups, [&](const LegGroup& group) {
           return std::ranges::count(group.legs, Ref<Object>(&leg)) > 0 && group.IsMovingUp();
         });
}

// --- each step of a walk

void WalkController::UpdateWalk(bool debugWalk) {
  if (trainingMode || debugWalk) return WalkWithTurn();
  if (IsDenGone() || !HasSomewhereToGo()) return EndWalk();
  WalkWithTurn();
  const bool wasInPipe = std::exchange(isInPipe, nodeRef->IsInPipe());
  const bool wasLetThrough = std::exchange(isLetThrough, LeadsThroughFurniture() && object->Get<TightSpot>());
  if (isInPipe) return;
  const Ref<DoggyBrain> brain = object->Get<DoggyBrain>();
  const bool wasDesperate = std::exchange(isDesperate, brain && brain->IsDesperate());
  // It sucks in whoever comes near, at any point of their way, and lets them out at either end. Who comes out of what
  // shut it in may go on over free ground, and who is desperate no longer needs that.
  const bool hasNewWays = wasInPipe || (wasLetThrough && !isLetThrough) || (isDesperate && !wasDesperate);
  if (hasNewWays && finalPathTarget && !(currentReplanRoutine && *currentReplanRoutine)) return PlanAgain();
  if (UpdateDetour()) return;
  CheckCallback();
  CheckPathReverse();
}

static constexpr float gruntChance = 0.001f;  // in each step in which the legs cannot walk

void WalkController::WalkWithTurn() {
  LegController& hub = *legControllerRef;
  const bool isUpright = hub.IsValidRotation();
  if (CanOnlyHop()) {
    Hop();
  } else if (turningEnabled && facingTarget && !IsFacingObject(*facingTarget)) {
    TurnToTarget(isUpright);
  } else {
    incorrectFacingTime = 0;
    if (turnRef->IsTurning()) turnRef->RequestStop(true);  // it would go on for its last few degrees
    if (turningEnabled && facingTarget && isUpright) Steer();
  }
  if (!isUpright && turnRef->IsTurning()) turnRef->RequestStop(true);

  if (hub.AnyLegGrounded()) {
    hub.StabilizeBody(*hub.bodyBack, 35, 500);
    hub.StabilizeBody(*hub.bodyFront, 35, 500);
  }
  const bool isStepping = isUpright && !turnRef->IsDoingPlantedTurn();
  if (isStepping && !hub.buckRef->IsBucking()) hub.BeGentle();
  if (isStepping) {
    CheckIsStuck();
    for (LegGroup& group : walkingGroups) MoveGroup(group, true);
    for (LegGroup& group : walkingGroupsBody) MoveGroup(group, false);
    hub.RestoreRotation(hub.walkRestoreMod);
  } else {
    ResetLimbsAngularDrag();
    hub.RestoreRotation(hub.GetDefaultRestoreMod());
    hub.Stabilize();
    if (const Ref<DogNoises> voice = object->world.random.Chance(gruntChance) ? object->Get<DogNoises>() : nullptr)
      voice->RequestGrunt();
    CheckIsStuck();
  }
}

/// A little off, the trunk is steered while the legs walk on. Off for longer, the dog turns on the spot.
void WalkController::TurnToTarget(bool isUpright) {
  static constexpr float timeBeforeTurnRequest = 0.25f;
  if (isUpright) {
    if (incorrectFacingTime >= timeBeforeTurnRequest && !turnRef->IsTurning()) {
      turnRef->RequestTurn(facingTarget);
    } else if (turnRef->IsTurning() && !turnRef->IsDoingPlantedTurn() &&
               turnRef->ShouldBeDoingPlantedTurn(facingTarget)) {
      turnRef->RequestStop(true);
      turnRef->RequestTurn(facingTarget);
    }
    if (!turnRef->IsDoingPlantedTurn()) {
      LegController& hub = *legControllerRef;
      hub.TorqueBodyTowardsPoint(*hub.bodyBack, facingTarget->Position(), 300);
      hub.TorqueBodyTowardsPoint(*hub.bodyFront, facingTarget->Position(), 300);
    }
  }
  incorrectFacingTime += StepSeconds();
}

bool WalkController::CanOnlyHop() const {
  const LegController& hub = *legControllerRef;
  return turningEnabled && facingTarget && hub.IsLame() && !hub.IsHeldByPlayer() && !nodeRef->IsInPipe();
}

/// Legs at two corners or less turn a dog over instead of round, and a buck throws it backwards, so it would get
/// anywhere by chance alone. Its trunk rights itself and turns towards the target, and then bucks the other way round:
/// that throws it ahead. One that cannot turn on the ground, or get off its rump, does so in the air.
void WalkController::Hop() {
  static constexpr float righting = 6, turning = 3, fastestTurn = 4;  // radians a second; the former two a radian
  static constexpr float strength = 25;          // N m for each radian a second that its spin is off,
  static constexpr float strengthOfLight = 120;  // but no more than so many for each kg m2 that it is hard to spin
  static constexpr float facing = 0.4f;          // radians off its way at which it hops
  static constexpr float patience = 1;           // seconds on the ground after which it hops in any case
  LegController& hub = *legControllerRef;
  if (turnRef->IsTurning()) turnRef->RequestStop(true);
  const Vector3 flat{1, 0, 1}, up{0, 1, 0};
  const Vector3 way = ((facingTarget->Position() - hub.bodyFront->Position()) * flat).Normalized();
  const bool isInHop = hub.buckRef->IsBucking();
  float error = 0;
  for (const Ref<Object>& half : {hub.bodyBack, hub.bodyFront}) {
    const Body& body = *half->Get<Body>();
    const Quaternion pose = half->Rotation();
    const Vector3 spine = pose * Vector3{-1, 0, 0}, spin = body.AngularVelocity();
    // It may turn a somersault. Its sides stay where they are.
    const Vector3 ahead = ((isInHop ? Cross(pose * Vector3{0, 0, 1}, up) : spine) * flat).Normalized();
    error = std::atan2(Cross(ahead, way).y, Dot(ahead, way));
    const float yaw = std::clamp(turning * error, -fastestTurn, fastestTurn) - spin.y;
    const float roll = (isInHop ? 0 : righting * Dot(Cross(pose * up, up), spine)) - Dot(spin, spine);
    const float share = std::min(strength, strengthOfLight * body.CurrentInertia().moments.y);
    hub.TorqueBody(*half, pose.Inverse() * (up * yaw + spine * roll) * share, {.rawTorque = true});
  }
  timeBetweenHops = isInHop ? 0 : timeBetweenHops + StepSeconds();
  if (!isInHop && (timeBetweenHops > patience || (hub.IsValidRotation() && std::abs(error) < facing)))
    hub.buckRef->RequestHop();
}

void WalkController::UpdateFacing() {
  static constexpr float facingTorque = 400;  // N m
  if (!applyFacingTorque || !facingTarget || IsFacingObject(*facingTarget)) return;
  LegController& hub = *legControllerRef;
  const Object& facing = *hub.internalFacingObj;
  const float yaw = AngleUtil::GetYFacingAngle(aiRef->GetBestPosForTarget(*facingTarget), facing.Position());
  const float error = AngleUtil::AngleSubtract(yaw, facing.Rotation().Angles().y);
  for (const Ref<Object>& half : {hub.bodyBack, hub.bodyFront})
    hub.TorqueBody(*half, {0, std::copysign(facingTorque, error), 0}, {});
}

void WalkController::MoveGroup(LegGroup& group, bool isLeg) {
  group.CheckRequirements();
  const Vector3 torque = group.EvaluationRotation(StepSeconds());
  if (isLeg) legControllerRef->MoveLegs(group.legs, torque);
  else legControllerRef->MoveBodies(group.legs, torque);
  // Short legs swing faster, as short pendulums do.
  const float cycle =
      legControllerRef->walkForwardLoopTime * std::pow(std::min(legControllerRef->GetScale(), 1.f), 0.4f);
  group.AddActiveTime(StepSeconds() / cycle);
}

/// A dog that does not get anywhere first drops what it carries, then bucks itself free. One that has fallen on its
/// rump or its side bucks at once: its legs walk in the air.
void WalkController::CheckIsStuck() {
  static constexpr float stuckDist = 0.25f, objectDropTime = 2, fallTime = 1, stuckTime = 10;
  const Vector3 place = legControllerRef->bodyFront->Position();
  timeWithoutFooting = legControllerRef->AnyLegGrounded() ? 0 : timeWithoutFooting + StepSeconds();
  if ((place - lastNewPos).Length() > stuckDist * legControllerRef->GetScale()) {
    timeNearCurrentPos = timeWithoutFooting = 0;
    lastNewPos = place;
    return;
  }
  if (timeNearCurrentPos >= objectDropTime) {
    const Ref<MouthController> mouth = object->Get<MouthController>();
    const Ref<Object> wanted = aiRef ? aiRef->GetTargetObject() : nullptr;  // carrying it is what the walk is for
    if (mouth && mouth->IsCarryingObject() && mouth->GetCarriedObject() != wanted) mouth->DropObject();
  }
  const Ref<DoggyBrain> brain = timeNearCurrentPos >= stuckTime ? object->Get<DoggyBrain>() : nullptr;
  if (brain) brain->OnStuck(StepSeconds());
  const bool hasFallen = timeWithoutFooting >= fallTime && !CanOnlyHop();
  if (timeNearCurrentPos >= stuckTime || hasFallen) legControllerRef->buckRef->RequestBuck();
  timeNearCurrentPos += StepSeconds();
}
