// The hub's work outside of physics steps: the tension of the waist, attempts to stand up, and help among the legs.
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/legs/RotationRestore.h"
#include "engine/scene/World.h"

static constexpr float looseAbsTension = 0.5f, looseAbsLimit = -90;
static constexpr float absTensionRestoreTimer = 1;              // seconds
static constexpr float unmovingVelocity = 1, standUpTimer = 1;  // slower than this for so long: a dog lies still
static constexpr float standUpBuckChance = 0.1f;

void LegController::SetupAbs() {
  for (const Ref<Joint>& joint : bodyFront->GetAll<Joint>())
    if (!absJoint && joint->settings.connected && joint->settings.connected->object == bodyBack.Get()) absJoint = joint;
  if (!absJoint) return;
  JointSettings& settings = absJoint->settings;
  for (JointDrive* drive : {&settings.angularXDrive, &settings.angularYZDrive}) {
    drive->spring *= scaleMod;
    drive->maxForce *= scaleMod * 5;
  }
  defaultAbsTensionX = settings.angularXDrive.spring;
  defaultAbsTensionYZ = settings.angularYZDrive.spring;
  defaultAbsLimit = settings.lowAngularXLimit.limit;
}

void LegController::SetAbsTension(float share) {
  absJoint->settings.angularXDrive.spring = defaultAbsTensionX * share;
  absJoint->settings.angularYZDrive.spring = defaultAbsTensionYZ * share;
}

/// The first reason lets the two halves fold.
void LegController::LoosenAbs(LooseAbsLock reason) {
  const bool isFirst = absLocks.empty();
  if (std::ranges::count(absLocks, reason) == 0) absLocks.push_back(reason);
  if (!isFirst || !absJoint) return;
  SetAbsTension(looseAbsTension);
  absJoint->settings.lowAngularXLimit.limit = looseAbsLimit;
  absNeedTightening = false;
}

/// When the last reason is gone the waist straightens again, over a second.
void LegController::TightenAbs(LooseAbsLock reason) {
  if (std::erase(absLocks, reason) == 0 || !absLocks.empty() || !absJoint) return;
  absNeedTightening = true;
  currentAbsTensionRestoreTimer = 0;
  absJoint->settings.lowAngularXLimit.limit = defaultAbsLimit;
}

void LegController::RestoreAbsTension() {
  if (!absNeedTightening || !absJoint || bodyFront->Get<Body>()->IsAsleep()) return;
  const float progress = std::min(currentAbsTensionRestoreTimer / absTensionRestoreTimer, 1.f);
  SetAbsTension(Mix(looseAbsTension, 1.f, progress));
  absNeedTightening = progress < 1;
  currentAbsTensionRestoreTimer += FrameSeconds();
}

void LegController::OnLimbTensionRemoved(Object& leg) {
  const Ref<Object> limb = &leg;
  if (std::ranges::count(limbsWithoutTension, limb) == 0) limbsWithoutTension.push_back(limb);
  if (limbsWithoutTension.size() == allLegStructures.size()) LoosenAbs(LooseAbsLock::LEG_TENSION);
}

void LegController::OnLimbTensionRestored(Object& leg) {
  std::erase(limbsWithoutTension, Ref<Object>(&leg));
  TightenAbs(LooseAbsLock::LEG_TENSION);
}

/// A dog that has lain still for a second tries to get up, and then again every half second.
void LegController::TryToStandUp() {
  const bool isLying =
      !IsValidRotation() && bodyFront->Get<Body>()->Velocity().Length() < unmovingVelocity && !AnyLegGrounded();
  needsStandupTimerCurrent = isLying ? needsStandupTimerCurrent + FrameSeconds() : 0;
  if (needsStandupTimerCurrent < standUpTimer) return;
  needsStandupTimerCurrent /= 2;
  Random& random = object->world.random;
  if (random.Chance(standUpBuckChance)) buckRef->RequestBuck();
  for (const LegStructure& leg : allLegStructures) leg.restore->AllowRestorationOverride(random.Between(0.25f, 0.5f));
}

/// Every leg below full strength is helped by the stronger ones.
void LegController::ShareLegStrength() {
  const auto RawStrength = [](const LegStructure& leg) { return leg.limb->GetRawLimbStrength(); };
  for (const LegStructure& helper : allLegStructures) {
    const float strength = RawStrength(helper);
    float help = 0;
    for (const LegStructure& weak : allLegStructures) {
      const float weakness = 1 - RawStrength(weak);
      if (weakness == 0 || strength <= RawStrength(weak)) continue;
      const auto helpers = std::ranges::count_if(
          allLegStructures, [&](const LegStructure& leg) { return RawStrength(leg) > RawStrength(weak); });
      help = std::min(help + Limb::compensationMax * weakness / float(helpers), Limb::compensationMax);
    }
    helper.limb->UpdateLimbCompensation(help);
  }
}
