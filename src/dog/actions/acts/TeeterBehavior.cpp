#include "dog/actions/acts/TeeterBehavior.h"

#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"

COMPONENT(TeeterBehavior)

static constexpr float swaySpeed = 3.5f, headBangSpeed = 16;  // radians a second
static constexpr float mostTilt = 15;                         // degrees
static constexpr float plantStrength = 4000;  // N and N m; weaker pins tear, and the dog would dance through the room

void TeeterBehavior::RequestTeeter(bool ruckus, Callback callback) {
  if (controllerRef->GetLegCount() == 0) return Mind().Interrupt();
  if (!Accept(std::move(callback), "Attempting to teeter but we're already doing so.")) return;
  ruckusTeeter = ruckus;
  time = 0;
  controllerRef->buckRef->LockBucks();
  controllerRef->PlantLegs(plantStrength, plantStrength);
  Complete();
}

void TeeterBehavior::RequestTeeterStop() {
  if (!End()) return;
  controllerRef->UnplantLegs();
  controllerRef->buckRef->UnlockBucks();
}

void TeeterBehavior::EachStep() {
  if (!IsRunning()) return;
  controllerRef->PlantLegs(plantStrength, plantStrength);
  time += StepSeconds();
  if (ruckusTeeter) BangHeads();
  else Sway();
}

void TeeterBehavior::BangHeads() const {
  const float beat = std::sin(headBangSpeed * time);
  TorqueTrunk(*controllerRef->bodyFront, {0, 0, teeterMultiplier * beat});
  TorqueHeads({0, 0, headBangTorque * beat});
}

/// All legs lean to one side and then to the other. The trunk twists along, the heads lean into it and nod twice a bar.
/// The further a dog tips over, and the fewer of its feet hold, the less it dares.
void TeeterBehavior::Sway() const {
  const float foothold = float(controllerRef->GetNumPlantedLegs()) / float(controllerRef->GetLegCount());
  const float courage = foothold * std::max(1 - std::abs(Roll()) / mostTilt, 0.f);
  const float beat = courage * std::sin(swaySpeed * time), nod = courage * std::sin(2 * swaySpeed * time);
  for (const Ref<Object>& leg : controllerRef->GetAllLegs())
    controllerRef->TorqueLeg(*leg, {legSwayTorque * controllerRef->GetScale() * beat, 0, 0}, {.rawTorque = true});
  const float push = teeterMultiplier / 10;
  TorqueTrunk(*controllerRef->bodyBack, Vector3{1, -0.7f, 0} * (push * beat));
  TorqueTrunk(*controllerRef->bodyFront, Vector3{1, 0.7f, 0} * (push * beat) + Vector3{0, 0, 1.5f * push * nod});
  TorqueHeads({headLeanTorque * beat, 0, 0});
}

void TeeterBehavior::TorqueTrunk(Object& half, Vector3 torque) const {
  controllerRef->TorqueBody(half, torque * controllerRef->GetScale(),
                            {.applyLimbCompensation = true, .modifyLegStrength = true});
}
