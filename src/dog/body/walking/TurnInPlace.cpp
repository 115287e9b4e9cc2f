#include "dog/body/walking/TurnInPlace.h"

#include "core/objects/ObjectUtil.h"
#include "core/space/RaycastUtil.h"
#include "core/util/AngleUtil.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/legs/RotationRestore.h"
#include "dog/body/legs/SmartMotion.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/senses/DogState.h"
#include "engine/scene/World.h"
#include "home/construction/NodeAssociationController.h"

static constexpr float facingDeadzone = 5;    // degrees at which the turn is done
static constexpr int turnMax = 5;             // step count at which another step may still start
static constexpr int patience = 5;            // steps that bring a dog no nearer, until it walks round
static constexpr float plantedTurnRatio = 3;  // degrees of error a metre of distance; above it feet are planted

void TurnInPlace::Created() {
  controllerRef = object->Get<LegController>();
}

float TurnInPlace::YawOf(const Object& segment) const {
  return segment.Rotation().Angles().y;
}
float TurnInPlace::YawTowards(Vector3 point) const {
  return AngleUtil::GetYFacingAngle(point, controllerRef->bodyFront->Position());
}

static float DistanceToMouth(const LegController& hub, Vector3 point) {
  const Ref<Object>& mouth = hub.mouth ? hub.mouth : hub.internalFacingObj;
  return (point - mouth->Position()).Length();
}

// --- requests

void TurnInPlace::RequestTurn(Ref<Object> target, TurnFinishedCallback callback) {
  if (isTurning || !target || controllerRef->IsDead()) return;
  if (!aiRef) aiRef = object->Get<DogAI>();
  targetToFace = target;
  RequestTurn(YawTowards(aiRef->GetBestPosForTarget(*target)), std::move(callback));
}

void TurnInPlace::RequestTurn(float yaw, TurnFinishedCallback callback) {
  if (isTurning || controllerRef->IsDead()) return;
  currentTurnCount = 0;
  turnTargetAngle = yaw;
  currentCallback = std::move(callback);
  StartTurn();
}

bool TurnInPlace::ShouldBeDoingPlantedTurn(Ref<Object> facingTarget) const {
  if (!facingTarget || isWalkingRound) return false;
  const Vector3 point = object->Get<DogAI>()->GetBestPosForTarget(*facingTarget);
  const float error = std::abs(AngleUtil::AngleSubtract(YawTowards(point), YawOf(*controllerRef->bodyFront)));
  return error / DistanceToMouth(*controllerRef, point) > plantedTurnRatio * 1.25f;
}

// --- one step after the other

void TurnInPlace::StartTurn() {
  StopMotions();
  if (currentTurnCount > turnMax || isLeaving || controllerRef->IsHeldByPlayer()) return StopTurn(false);
  Vector3 point;
  if (targetToFace) {
    point = aiRef->GetBestPosForTarget(*targetToFace);
    turnTargetAngle = YawTowards(point);
  }
  const float error = AngleUtil::AngleSubtract(turnTargetAngle, YawOf(*controllerRef->bodyFront));
  const bool isSharp = std::abs(error) / DistanceToMouth(*controllerRef, point) > plantedTurnRatio;
  CountStepsInVain(error);
  isWalkingRound = stepsInVain > patience;
  if (std::abs(error) <= facingDeadzone) StopTurn(false);
  else if (isSharp && !isWalkingRound) RequestPlantedTurn(-error);
  else LargeTurn();
  isTurning = true;
  ++currentTurnCount;
}

/// A heavy head can swing back as far as each step turns the feet. Such a dog walks round for a while, and tries again.
void TurnInPlace::CountStepsInVain(float error) {
  const bool isNewTurn = std::abs(AngleUtil::AngleSubtract(turnTargetAngle, lastTargetAngle)) > 20;
  if (isNewTurn || isWalkingRound || std::abs(error) < leastError - facingDeadzone) {
    lastTargetAngle = turnTargetAngle;
    leastError = std::abs(error);
    stepsInVain = 0;
  }
  ++stepsInVain;
}

void TurnInPlace::StopTurn(bool forceDone) {
  isTurning = false;
  if (std::exchange(hasRestoreMod, false)) controllerRef->ClearRestoreMod();  // a dog that sits has one of its own
  targetToFace = nullptr;
  waitingForPlants = false;
  if (turnstyle) CleanupPlantedTurn(forceDone);
  else StopMotions();  // or a large turn would twist the dog through its next act, and then begin anew
  if (const TurnFinishedCallback callback = std::exchange(currentCallback, nullptr)) callback();
}

Ref<SmartMotion> TurnInPlace::AddMotion(Object& part, bool isLeg) {
  const Ref<SmartMotion> motion = part.Add<SmartMotion>();
  motion->associatedController = controllerRef;
  motion->isMovingLimb = isLeg;
  currentMotions.push_back(motion);
  return motion;
}

void TurnInPlace::StopMotions() {
  for (const Ref<SmartMotion>& motion : std::exchange(currentMotions, {}))
    if (motion) motion->StopMotion();
  CleanupPlantedTurn(true);
}

void TurnInPlace::LargeTurn() {
  static constexpr int numRequiredGroundedLegs = 2;
  controllerRef->ClearRestoreMod();
  controllerRef->SetRestoreMod({1, 0, 1});
  hasRestoreMod = true;
  const auto Turn = [&](Object& segment, std::array<float, 3> times, MotionFinishedCallback callback) {
    const Vector3 now = segment.Rotation().Angles();
    const Ref<SmartMotion> motion = AddMotion(segment, false);
    for (const float time : times)
      motion->AddKeyframe(time, {now.x, turnTargetAngle, now.z}, true, true, true, numRequiredGroundedLegs);
    motion->StartMotion(std::move(callback));
  };
  Turn(*controllerRef->bodyBack, {0.5f, 1.5f, 0.5f}, {});
  Turn(*controllerRef->bodyFront, {1, 1, 0.5f}, [this] { StartTurn(); });
}

void TurnInPlace::EachStep() {
  if (controllerRef->IsDead()) {
    if (isTurning || turnstyle) StopTurn(true);
    return;
  }
  const Ref<NodeAssociationController> node = turnstyle ? object->Get<NodeAssociationController>() : nullptr;
  if (node && node->IsInPipe()) StopTurn(false);
  if (turnstyle) RotateTurnstyle();
  turnLockCurrent = std::max(turnLockCurrent - StepSeconds(), 0.f);
}

void TurnInPlace::Removed() {
  isLeaving = true;
  if (turnstyle) CleanupPlantedTurn(true);
}

// --- planted turns

/// Sweeps a box as long as the front half and the head to one side: 1 is the right one.
bool TurnInPlace::IsSideBlocked(float side) const {
  static constexpr float share = 0.75f;
  const DogState& senses = *object->Get<DogState>();
  return side > 0 ? senses.RightSideBlocked(share) : senses.LeftSideBlocked(share);
}

void TurnInPlace::RequestPlantedTurn(float angle) {
  LegController& hub = *controllerRef;
  if (turnstyle) StopTurn(false);
  const Ref<NodeAssociationController> node = object->Get<NodeAssociationController>();
  if ((node && node->IsInPipe()) || !hub.AnyLegGrounded() || turnLockCurrent > 0) return LargeTurn();

  backLegsPlanted = false;
  const float side = angle > 0 ? 1 : -1;
  if (IsSideBlocked(side)) {
    if (IsSideBlocked(-side)) {
      StopTurn(false);
      return hub.buckRef->RequestBuck();
    }
    backLegsPlanted = true;
  }
  if (hub.GetLegCountForBodySegment(*hub.bodyFront) == 0) backLegsPlanted = true;
  bouncingLegs = hub.GetLegsForBodySegment(backLegsPlanted ? *hub.bodyFront : *hub.bodyBack);
  plantedLegs.clear();
  for (const Ref<Object>& leg : hub.GetLegsForBodySegment(backLegsPlanted ? *hub.bodyBack : *hub.bodyFront))
    plantedLegs.push_back(hub.GetCachedLimbForLeg(*leg));

  currentWaitTime = 0;
  for (const Ref<Limb>& limb : plantedLegs) limb->PlantLeg();
  waitingForPlants = !std::ranges::all_of(plantedLegs, [](const Ref<Limb>& limb) { return limb->IsLegPlanted(); });
  turnstyle = object->world.Make("Turnstyle");
  if (plantedLegs.empty()) CleanupPlantedTurn(true);
  else if (!waitingForPlants) StrapFeetToPlank();
}

/// All of these feet shall be planted. But a dog can stand firmly on three legs, with the fourth a hair above the floor
/// for good; then the others have to do.
void TurnInPlace::CheckPlants() {
  static constexpr float plantWaitTime = 1, comeDownTime = 0.1f;  // seconds; the latter is renewed in each step
  currentWaitTime += StepSeconds();
  const auto IsInTheAir = [](const Ref<Limb>& limb) { return !limb || !limb->IsLegPlanted(); };
  // A leg that stopped in the middle of a stride comes down.
  for (const Ref<Limb>& limb : plantedLegs)
    if (limb && IsInTheAir(limb)) limb->object->Get<RotationRestore>()->AllowRestorationOverride(comeDownTime);
  if (currentWaitTime < plantWaitTime && std::ranges::any_of(plantedLegs, IsInTheAir)) return;
  if (std::ranges::all_of(plantedLegs, IsInTheAir)) return StopTurn(false);
  for (const Ref<Limb>& limb : plantedLegs)
    if (limb && IsInTheAir(limb)) limb->UnplantLeg();
  std::erase_if(plantedLegs, IsInTheAir);
  waitingForPlants = false;
  StrapFeetToPlank();
}

void TurnInPlace::StrapFeetToPlank() {
  std::vector<Ref<Object>> feet;
  for (const Ref<Limb>& limb : plantedLegs) feet.push_back(controllerRef->GetFootForLeg(*limb->object));
  turnstyle->SetPosition(ObjectUtil::GetCentroid(feet));
  const Ref<Body> plank = turnstyle->Add<Body>();
  plank->usesGravity = false;
  turnstyleJoint = turnstyle->Add<Joint>();
  JointSettings& hinge = turnstyleJoint->settings;
  hinge.xMotion = hinge.yMotion = hinge.zMotion = JointMotion::Locked;
  hinge.angularXMotion = hinge.angularZMotion = JointMotion::Locked;
  hinge.angularYZDrive.spring = 10000;
  currentTurnstyleY = 0;
  // The trunk follows the feet, and late: a plank that turned by the trunk's error would turn too far.
  static constexpr float twistShare = 0.6f;  // of how far the legs are twisted; the rest stays
  float twist = 0;
  for (const Ref<Object>& foot : feet)
    twist += AngleUtil::AngleSubtract(YawOf(*foot), YawOf(*controllerRef->bodyFront)) / float(feet.size());
  targetTurnstyleY = twistShare * twist - AngleUtil::AngleSubtract(turnTargetAngle, YawOf(*controllerRef->bodyFront));
  for (const Ref<Object>& foot : feet) {
    const Ref<Joint> strap = foot->Add<Joint>();
    strap->settings = JointSettings::Fixed(plank);
    strap->settings.breakForce = strap->settings.breakTorque = 50000;
    turnstyleJoints.push_back(strap);
  }
  PlantedTurnMotion();
}

/// The free legs kick sideways; the step lasts as long as the first of them does.
void TurnInPlace::PlantedTurnMotion() {
  static constexpr float frontKick = 125, backKick = 60, rearing = -90;  // degrees of pitch
  for (size_t i = 0; i < bouncingLegs.size(); ++i) {
    const Ref<SmartMotion> kick = AddMotion(*bouncingLegs[i], true);
    kick->AddKeyframe(0.25f, {0, 0, backLegsPlanted ? frontKick : backKick}, true, false, true);
    kick->AddKeyframe(1, {}, false, false, false);
    kick->StartMotion(i == 0 ? MotionFinishedCallback([this] { CleanupPlantedTurn(false); }) : nullptr);
  }
  if (!backLegsPlanted) return;
  const Ref<SmartMotion> rear = AddMotion(*controllerRef->bodyFront, false);
  rear->AddKeyframe(0.1f, {0, 0, rearing}, true, false, true);
  rear->AddKeyframe(1.5f, {0, 0, rearing}, true, false, true);
  rear->AddKeyframe(2, {}, true, false, true);
  rear->StartMotion();
}

void TurnInPlace::RotateTurnstyle() {
  static constexpr float turnstyleSpeed = 90;  // degrees a second
  if (waitingForPlants) {
    CheckPlants();
    if (waitingForPlants || !turnstyle) return;
  }
  if (std::ranges::none_of(turnstyleJoints, [](const Ref<Joint>& strap) { return bool(strap); }))
    return CleanupPlantedTurn(false);  // all have broken
  const float step = StepSeconds() * turnstyleSpeed;
  currentTurnstyleY += std::clamp(targetTurnstyleY - currentTurnstyleY, -step, step);
  turnstyleJoint->settings.targetRotation = Quaternion::About({0, 1, 0}, currentTurnstyleY);
}

/// Takes the plank away. Unless the turn is over, the next step begins.
void TurnInPlace::CleanupPlantedTurn(bool forceDone) {
  if (!turnstyle) return;
  for (const Ref<Joint>& strap : std::exchange(turnstyleJoints, {}))
    if (strap) strap->Remove();
  for (const Ref<Limb>& limb : std::exchange(plantedLegs, {}))
    if (limb) limb->UnplantLeg();
  turnstyle->Remove();
  turnstyle = nullptr;
  StopMotions();
  if (forceDone) StopTurn(true);
  else StartTurn();
}
