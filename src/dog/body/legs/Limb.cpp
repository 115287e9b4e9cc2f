#include "dog/body/legs/Limb.h"

#include "core/util/AngleUtil.h"
#include "engine/scene/World.h"

static constexpr float springFactor = 8;     // leg springs are this much stiffer than modelled
static constexpr float restoreRate = 0.05f;  // strength regained a second
static constexpr float fatigue = 5e-6f;      // strength lost by 1 N m in a second
static constexpr float mostFatigue = 0.25f;  // by one torque
static constexpr float restBelow = 0, restUntil = 0.9f;
static constexpr float strainBelow = 0.6f, longestStrain = 2;  // seconds
static constexpr float idleAfter = 0.2f, plantCheckEvery = 0.25f;
static constexpr float plantForce = 1000, plantTorque = 1000;
static constexpr float repairTolerance = 2;
static constexpr float foldedAngle = 80, foldedSwing = 90;  // degrees at the hip of a leg that has given way
static constexpr float foldTime = 0.8f;                     // seconds

void Limb::Initialize(LegController& hub) {
  controller = &hub;
  selfRigidbody = object->Get<Body>();
  const float strength = std::max(hub.GetScaleMod(), 1.f);
  for (const Ref<Object>& child : object->Parent()->Children()) {
    Segment segment{.object = child, .body = child->Get<Body>(), .joint = child->Get<Joint>()};
    if (!segment.joint || !segment.body) continue;
    const Ref<Object> connected = segment.joint->settings.connected->object;
    segment.initialDistance = (child->LocalPose().position - connected->LocalPose().position).Length();
    if ((!referenceLimb && connected == hub.bodyFront) || connected == hub.bodyBack) {
      referenceLimb = child;
      jointRef = segment.joint;
      hipSwing = jointRef->settings.highAngularXLimit.limit;
      yReferenceObj = connected;
      targetJointRot = child->LocalPose().rotation.Angles();
    }
    ScaleUp(segment, hub.GetScale(), strength);
    segments.push_back(segment);
  }
}

void Limb::ScaleUp(Segment& segment, float size, float strength) {
  segment.body->mass *= size;
  JointSettings& joint = segment.joint->settings;
  joint.lowAngularXLimit.bounciness *= strength;
  joint.highAngularXLimit.bounciness *= strength;
  joint.angularYLimit.bounciness *= strength;
  joint.angularZLimit.bounciness *= strength;
  joint.angularXLimitSpring.spring *= strength * springFactor;
  joint.angularYZLimitSpring.spring *= strength * springFactor;
  for (JointDrive* drive : {&joint.angularXDrive, &joint.angularYZDrive}) {
    drive->spring *= strength * springFactor;
    drive->maxForce *= strength;
  }
  segment.driveX = joint.angularXDrive.spring;
  segment.driveYZ = joint.angularYZDrive.spring;
  segment.spring = joint.angularXLimitSpring.spring;
  segment.bounces = {joint.lowAngularXLimit.bounciness, joint.highAngularXLimit.bounciness,
                     joint.angularYLimit.bounciness, joint.angularZLimit.bounciness};
}

void Limb::EachFrame() {
  if (!controller || controller->IsDead()) return;
  const float seconds = FrameSeconds();
  CountModifiersDown(seconds);
  CountStrain(seconds);
  if (!IsSuppressed() && limbStrength < 1) SetLimbStrength(std::min(limbStrength + seconds * restoreRate, 1.f));
  CheckIdleTension(seconds);
  CheckPlant(seconds);
  CheckVelocity(seconds);
}

void Limb::EachStep() {
  if (!controller || controller->IsDead()) return;
  Fold(StepSeconds());
  if (!selfRigidbody->IsAsleep()) RepairSegments();
}

// --- strength

float Limb::GetLimbStrength(bool applyLimbCompensation) const {
  if (isResting || IsSuppressed()) return 0;
  return limbStrength + (applyLimbCompensation ? currentCompensation : 0);
}

void Limb::SetLimbStrength(float newVal) {
  if (!(newVal >= 0 && newVal <= 1))
    return Log::Error("Attempting to set limb strength to an invalid number: " + std::to_string(newVal) +
                      " Value must be between 0 and 1");
  limbStrength = newVal;
  if (!isResting && newVal <= restBelow) Rest(true);
  if (isResting && newVal >= restUntil) Rest(false);
  controller->OnLegStrengthUpdated();
}

void Limb::Rest(bool on) {
  isResting = on;
  if (on) RemoveTension(sleepContainer);
  else if (!IsSuppressed()) RestoreTension();
}

void Limb::OnTorqueExherted(Vector3 torque) {
  if (IsSuppressed() || limbStrength == 0) return;
  const float work = (std::abs(torque.x) + std::abs(torque.y) + std::abs(torque.z)) * StepSeconds();
  if (work > 0) SetLimbStrength(std::max(limbStrength - std::min(work * fatigue, mostFatigue), 0.f));
}

void Limb::CountStrain(float seconds) {
  if (IsSuppressed()) {
    strainTimerCurrent = 0;
  } else if (!isResting && limbStrength <= strainBelow) {
    strainTimerCurrent += seconds;
    if (strainTimerCurrent >= longestStrain) Rest(true);
  } else {
    strainTimerCurrent = std::max(strainTimerCurrent - seconds, 0.f);
  }
}

void Limb::UpdateLimbCompensation(float newCompensation) {
  if (!(newCompensation >= 0 && newCompensation <= compensationMax))
    Log::Error("Attempting to set limb compensation to an invalid number; " + std::to_string(newCompensation) +
               " Value must be between 0 and compensationMax.");
  currentCompensation = newCompensation;
}

// --- tension

int Limb::AddMod(TensionContainer tensionInfo, float timer) {
  strengthMods[++modKey] = {timer == -1 ? std::nullopt : std::optional(timer), tensionInfo};
  UpdateModTension();
  return modKey;
}

void Limb::RemoveMod(int key) {
  if (strengthMods.erase(key) == 0) return;
  if (IsSuppressed()) UpdateModTension();
  else if (!isResting) RestoreTension();
}

void Limb::UpdateMod(int key, float timer) {
  if (const auto found = strengthMods.find(key); found != strengthMods.end())
    found->second.timer = timer == -1 ? std::nullopt : std::optional(timer);
}

int Limb::AddOrUpdateMod(TensionContainer tensionInfo, int key, float timer) {
  if (!strengthMods.contains(key)) return AddMod(tensionInfo, timer);
  UpdateMod(key, timer);
  return key;
}

void Limb::CountModifiersDown(float seconds) {
  for (auto at = strengthMods.begin(); at != strengthMods.end();) {
    const auto [key, modifier] = *at++;
    if (!modifier.timer) continue;
    const float left = *modifier.timer - seconds;
    if (left > 0) strengthMods[key].timer = left;
    else RemoveMod(key);
  }
}

void Limb::UpdateModTension() {
  TensionContainer least = strengthMods.begin()->second.tensionInfo;
  for (const auto& [key, modifier] : strengthMods) {
    const TensionContainer& other = modifier.tensionInfo;
    least = {std::min(least.jointDriveX, other.jointDriveX), std::min(least.jointDriveYZ, other.jointDriveYZ),
             std::min(least.jointBounce, other.jointBounce), std::min(least.jointSpring, other.jointSpring)};
  }
  RemoveTension(least);
}

/// Factors add up until the tension is restored.
void Limb::RemoveTension(const TensionContainer& factors, bool topLevelOnly) {
  controller->OnLimbTensionRemoved(*object);
  tensionGone = true;
  for (Segment& segment : segments) {
    if (segment.joint) {
      JointSettings& joint = segment.joint->settings;
      joint.angularXDrive.spring *= factors.jointDriveX;
      joint.angularYZDrive.spring *= factors.jointDriveYZ;
      joint.angularXLimitSpring.spring *= factors.jointSpring;
      joint.lowAngularXLimit.bounciness *= factors.jointBounce;
      joint.highAngularXLimit.bounciness *= factors.jointBounce;
      joint.angularYLimit.bounciness *= factors.jointBounce;
      joint.angularZLimit.bounciness *= factors.jointBounce;
    }
    if (topLevelOnly) return;
  }
}

void Limb::RestoreTension() {
  if (!std::exchange(tensionGone, false)) return;
  controller->OnLimbTensionRestored(*object);
  for (const Segment& segment : segments) {
    if (!segment.joint) continue;
    JointSettings& joint = segment.joint->settings;
    joint.angularXDrive.spring = segment.driveX;
    joint.angularYZDrive.spring = segment.driveYZ;
    joint.angularXLimitSpring.spring = segment.spring;
    joint.lowAngularXLimit.bounciness = segment.bounces[0];
    joint.highAngularXLimit.bounciness = segment.bounces[1];
    joint.angularYLimit.bounciness = segment.bounces[2];
    joint.angularZLimit.bounciness = segment.bounces[3];
  }
}

/// A straight leg would carry its load however slack it is. So it slips forwards, and the dog sinks onto its belly.
void Limb::Fold(float seconds) {
  const float next = std::clamp(folded + (isResting || IsSuppressed() ? seconds : -seconds) / foldTime, 0.f, 1.f);
  if (std::exchange(folded, next) == next || !jointRef) return;
  JointSettings& hip = jointRef->settings;
  hip.highAngularXLimit.limit = Mix(hipSwing, foldedSwing, folded);
  hip.lowAngularXLimit.limit = -hip.highAngularXLimit.limit;
  hip.targetRotation = Quaternion::About({1, 0, 0}, foldedAngle * folded);
  selfRigidbody->Wake();
}

void Limb::OnLimbMovement() {
  if (isResting || IsSuppressed()) return;
  ungroundedTimer = 0;
  RestoreTension();
}

/// A leg that hangs in the air and that nobody moves stiffens at its hip. One that stands does not, even for a frame:
/// the dog would tremble, and never fall asleep.
void Limb::CheckIdleTension(float seconds) {
  if (isResting || IsSuppressed() || selfRigidbody->IsAsleep()) return;
  const bool wasIdle = ungroundedTimer >= idleAfter;
  if (!wasIdle) ungroundedTimer += seconds;
  if (ungroundedTimer < idleAfter) return;
  if (controller->IsLegGrounded(*object)) OnLimbMovement();
  else if (!wasIdle) RemoveTension(ungroundedContainer, true);
}

void Limb::ForceGiveOut() {
  velToleranceKey =
      AddOrUpdateMod(velocityToleranceContainer, velToleranceKey, 5 + object->world.random.Between(-0.5f, 0.5f));
}

/// A leg that is hurled about gives out for some seconds; each time it stands a little more.
void Limb::CheckVelocity(float seconds) {
  if (selfRigidbody->Velocity().Length() <= controller->GetLimbVelocityTolerance() + currentLimbVelocityTolerance)
    return;
  ForceGiveOut();
  currentLimbVelocityTolerance += 0.01f * seconds;
}

// --- planting

void Limb::PlantLeg(float customBreakForce, float customBreakTorque) {
  if (isPlanted) return;
  needsPlant = !controller->IsLegGrounded(*object);
  if (needsPlant) return;
  isPlanted = true;
  currentPlantedRecheckTimer = 0;
  plantedJoint = controller->GetFootForLeg(*object)->Add<Joint>();
  plantedJoint->settings = JointSettings::Fixed(nullptr);
  plantedJoint->settings.breakForce = customBreakForce == -1 ? plantForce : customBreakForce;
  plantedJoint->settings.breakTorque = customBreakTorque == -1 ? plantTorque : customBreakTorque;
}

void Limb::UnplantLeg() {
  needsPlant = false;
  if (!std::exchange(isPlanted, false)) return;
  if (plantedJoint) plantedJoint->Remove();
  plantedJoint = nullptr;
}

void Limb::CheckPlant(float seconds) {
  if (needsPlant) return PlantLeg();
  if (!isPlanted) return;
  currentPlantedRecheckTimer += seconds;
  if (currentPlantedRecheckTimer < plantCheckEvery) return;
  currentPlantedRecheckTimer = 0;
  if (plantedJoint) return;
  UnplantLeg();
  PlantLeg();
}

// --- near the joint limits

/// Angles count as they read, 0 to 360. A part that rests near 0 reads 359 when it is a little on the other side and
/// would lose half of all torques; that is why hips are modelled turned over.
static float FadeByRoom(float torque, float current, float target, float low, float high) {
  current = std::fmod(current, 360.f);
  target = std::fmod(target, 360.f);
  if (torque == 0 || current == target || (torque < 0) == (current > target)) return torque;
  if (torque > 0) return high == 0 ? 0 : torque * std::clamp((target + high - current) / high, 0.f, 1.f);
  return std::abs(low) <= 1e-4f ? 0 : torque * std::clamp((current - target - low) / -low, 0.f, 1.f);
}

/// Measured against the limit itself: at the target the torque is already a little weaker.
static float FadeByLimit(float torque, float current, float target, float low, float high) {
  if (current > 180) current -= 360;
  if (target > 180) target -= 360;
  if (torque == 0 || current == target || (torque < 0) == (current > target)) return torque;
  const float limit = target + (torque > 0 ? high : low);
  const float room = torque > 0 ? std::max(limit - current, 0.f) : std::min(limit - current, 0.f);
  return limit == 0 ? 0 : torque * std::clamp(room / limit, 0.f, 1.f);
}

Vector3 Limb::ModifyTorqueFromJointLimits(Vector3 torque, const TorqueUse& use) {
  if (use.damping == TorqueDamping::None || !jointRef || !yReferenceObj) return torque;
  if (const uint64_t frame = object->world.clock.frameNumber; cacheFrame != frame) {
    cacheFrame = frame;
    cachedEulerRotation = referenceLimb->Rotation().Angles();
    cachedTargetJointRot = {targetJointRot.x, yReferenceObj->Rotation().Angles().y, targetJointRot.z};
  }
  const auto fade = use.damping == TorqueDamping::RoomLeft ? FadeByRoom : FadeByLimit;
  const JointSettings& hip = jointRef->settings;
  const Vector3 now = cachedEulerRotation, target = cachedTargetJointRot;
  const float roll = hip.angularZLimit.limit, yaw = hip.angularYLimit.limit;
  return {
      use.dampX ? fade(torque.x, now.x, target.x, -roll, roll) : torque.x,
      use.dampY ? fade(torque.y, now.y, target.y, -yaw, yaw) : torque.y,
      use.dampZ ? fade(torque.z, now.z, target.z, hip.lowAngularXLimit.limit, hip.highAngularXLimit.limit) : torque.z,
  };
}

// --- the chain

void Limb::SetLimbAngularDrag(float drag) {
  for (const Segment& segment : segments)
    if (segment.body) segment.body->angularDrag = drag;
}

/// A part that was torn far away from what it is joined to is put back there.
void Limb::RepairSegments() {
  for (const Segment& segment : segments) {
    if (!segment.joint || !segment.joint->settings.connected) continue;
    const Object& connected = *segment.joint->settings.connected->object;
    const float distance = (connected.LocalPose().position - segment.object->LocalPose().position).Length();
    if (distance > segment.initialDistance + repairTolerance) segment.object->SetPosition(connected.Position());
  }
}
