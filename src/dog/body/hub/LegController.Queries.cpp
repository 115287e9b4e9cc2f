// What others ask the hub about the dog's body, and the switches that they throw.
#include "dog/body/hub/LegController.h"
#include "core/registry/ObjectRegistration.h"
#include "core/util/AngleUtil.h"
#include "dog/body/hub/ObjectStatusUtil.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/walking/InputSimulator.h"
#include "dog/body/walking/KeyBindings.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "player/hand/ObjectGrabber.h"

const LegStructure* LegController::FindLeg(Object& leg) const {
  const auto found = std::ranges::find_if(allLegStructures, [&](const auto& each) { return each.leg == &leg; });
  return found == allLegStructures.end() ? nullptr : &*found;
}

const LegStructure& LegController::LegOrComplain(Object& leg, const char* operation) const {
  static const LegStructure none;
  if (const LegStructure* found = FindLeg(leg)) return *found;
  if (!isDead) Log::Error(std::string("Invalid leg passed to ") + operation + ": " + leg.name);
  return none;
}

// --- what stands on the ground

bool LegController::IsGrounded(LegStructure& leg) {
  const uint64_t frame = object->world.clock.frameNumber;
  if (leg.groundedCacheFrame == frame) return leg.isGrounded;
  // A sleeping foot stands where it stood; what it stands on wakes it before it goes.
  const bool isKnown = leg.groundedCacheFrame != ~uint64_t(0) && GetCachedRigidbody(*leg.foot)->IsAsleep();
  if (!isKnown) leg.isGrounded = ObjectStatusUtil::CheckObjectGrounded(*leg.foot, 0.01f, GetScale());
  leg.groundedCacheFrame = frame;
  return leg.isGrounded;
}

bool LegController::IsLegGrounded(Object& leg) {
  for (LegStructure& each : allLegStructures)
    if (each.leg == &leg) return IsGrounded(each);
  if (!isDead) Log::Error("Invalid leg passed to IsLegGrounded.");
  return false;
}

int LegController::GetNumberOfGroundedLegs() {
  return int(std::ranges::count_if(allLegStructures, [&](LegStructure& leg) { return IsGrounded(leg); }));
}

bool LegController::AnyLegGrounded() {
  return std::ranges::any_of(allLegStructures, [&](LegStructure& leg) { return IsGrounded(leg); });
}

bool LegController::AllLegsGrounded() {
  return std::ranges::all_of(allLegStructures, [&](LegStructure& leg) { return IsGrounded(leg); });
}

bool LegController::AnyLegsForSegmentGrounded(Object& segment) {
  return std::ranges::any_of(allLegStructures,
                             [&](LegStructure& leg) { return leg.attachedBody == &segment && IsGrounded(leg); });
}

bool LegController::IsLegHolderAndGrounded(Object& holder) {
  return std::ranges::any_of(allLegStructures,
                             [&](LegStructure& leg) { return leg.legHolder == &holder && IsGrounded(leg); });
}

// --- lookups

std::vector<Ref<Object>> LegController::GetAllLegs() const {
  std::vector<Ref<Object>> legs;
  for (const LegStructure& leg : allLegStructures) legs.push_back(leg.leg);
  return legs;
}

Ref<Object> LegController::GetAFoot() const {
  return allLegStructures.empty() ? bodyFront : allLegStructures[0].foot;
}
Ref<Object> LegController::GetFootForLeg(Object& leg) const {
  return LegOrComplain(leg, "GetFootForLeg").foot;
}
Ref<Object> LegController::GetBodySegmentForLeg(Object& leg) const {
  return LegOrComplain(leg, "GetBodySegmentForLeg").attachedBody;
}
Ref<Object> LegController::GetParallelLeg(Object& leg) const {
  const int other = LegOrComplain(leg, "GetParallelLeg").parallelStructureIndex;
  return other < 0 ? nullptr : allLegStructures[other].leg;
}
Ref<Limb> LegController::GetCachedLimbForLeg(Object& leg) const {
  const LegStructure* found = FindLeg(leg);
  return found ? found->limb : nullptr;
}

std::vector<Ref<Object>> LegController::GetLegsForBodySegment(Object& segment) const {
  std::vector<Ref<Object>> legs;
  for (const LegStructure& leg : allLegStructures)
    if (leg.attachedBody == &segment) legs.push_back(leg.leg);
  return legs;
}
int LegController::GetLegCountForBodySegment(Object& segment) const {
  return int(std::ranges::count(allLegStructures, Ref<Object>(&segment),  //
                                &LegStructure::attachedBody));
}

bool LegController::IsLegHolder(Object& holder) const {
  return bool(GetLegForLegHolder(holder));
}
Ref<Object> LegController::GetLegForLegHolder(Object& holder) const {
  for (const LegStructure& leg : allLegStructures)
    if (leg.legHolder == &holder) return leg.leg;
  return nullptr;
}

int LegController::CountSidesWithLegs(Object& half) const {
  bool hasLeft = false, hasRight = false;
  for (const LegPair& pair : legPairs) {
    hasLeft |= pair.leftLeg && GetBodySegmentForLeg(*pair.leftLeg) == &half;
    hasRight |= pair.rightLeg && GetBodySegmentForLeg(*pair.rightLeg) == &half;
  }
  return int(hasLeft) + int(hasRight);
}

bool LegController::IsLame() const {
  return CountSidesWithLegs(*bodyFront) + CountSidesWithLegs(*bodyBack) < 3;
}

bool LegController::IsHeldByPlayer() const {
  const auto hand = GlobalIfAny<ObjectGrabber>();
  return hand && hand->GetGrabbedObject() == object;
}

int LegController::GetNumPlantedLegs() const {
  return int(std::ranges::count_if(allLegStructures, [](const auto& leg) { return leg.limb->IsLegPlanted(); }));
}

Ref<Body> LegController::GetCachedRigidbody(Object& wanted) const {
  for (const Part& part : parts)
    if (part.object == &wanted) return part.body;
  return nullptr;
}

float LegController::GetLimbStrength(Object& leg, bool applyLimbCompensation) const {
  const LegStructure* found = FindLeg(leg);
  return found ? found->limb->GetLimbStrength(applyLimbCompensation) : 0;
}

float LegController::GetBodyStrength(Object& part, bool applyLimbCompensation) const {
  float sum = 0;
  bool isCarried = false;
  for (const LegStructure& leg : allLegStructures) {
    if (leg.attachedBody != &part && leg.foot != &part) continue;
    isCarried = true;
    sum += leg.limb->GetLimbStrength(applyLimbCompensation);
    if (leg.foot == &part && leg.parallelStructureIndex >= 0)
      sum += allLegStructures[leg.parallelStructureIndex].limb->GetLimbStrength(applyLimbCompensation);
  }
  return isCarried ? sum : 1;
}

// --- measures

Vector3 LegController::GetDogBodyHalfExtents() {
  if (!dogBodyHalfExtents && bodyFront) {
    const float half = bodyFront->LocalPose().scale.y / 2;
    dogBodyHalfExtents = {half, 0, half};
  }
  return dogBodyHalfExtents.value_or(Vector3{});
}

float LegController::GetWeightPercentage(float additionalCarriedMass) const {
  return additionalCarriedMass > 0 ? (dogWeight + additionalCarriedMass) / defaultDogWeight : dogWeightPercentage;
}

bool LegController::IsValidRotation() const {
  if (!bodyFront) return false;
  const Vector3 angles = bodyFront->Rotation().Angles();
  return AngleUtil::GetAngleDiff(0, angles.x) <= maxXRot && AngleUtil::GetAngleDiff(0, angles.z) <= maxZRot;
}

// --- switches

void LegController::LockBodyStability(Vector3 torque) {
  if (bodyStabilityLocked) return Log::Error("Attempting to lock body stability but it's already locked");
  bodyStabilityLocked = true;
  lockedBodyStability = torque;
}

void LegController::UnlockBodyStability() {
  if (!bodyStabilityLocked) return Log::Error("Attempting to unlock body stability but it isn't locked.");
  bodyStabilityLocked = false;
  lockedBodyStability = {};
}

void LegController::SetRestoreMod(Vector3 modifier) {
  const Vector3 now = defaultRestoreMod;
  if (now == Vector3{1, 1, 1}) {
    defaultRestoreMod = modifier;
    return;
  }
  char text[160];
  std::snprintf(text, sizeof text,
                "Restore mod already set to: (%.1f, %.1f, %.1f). Combining values is not supported at this time.",
                double(now.x), double(now.y), double(now.z));
  Log::Error(text);
}

void LegController::PlantLegs(float customBreakForce, float customBreakTorque) {
  for (const LegStructure& leg : allLegStructures) leg.limb->PlantLeg(customBreakForce, customBreakTorque);
}
void LegController::UnplantLegs() {
  for (const LegStructure& leg : allLegStructures) leg.limb->UnplantLeg();
}

bool LegController::KeyDown(Key key) const {
  return (inputSim && inputSim->IsHeldBy(*object, key)) || object->world.Get<Input>().IsDown(key);
}
