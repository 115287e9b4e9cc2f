#include "dog/actions/acts/TeeterBehavior.h"

#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"

COMPONENT(TeeterBehavior)

static constexpr float swaySpeed = 5, nodSpeed = 16;  // radians a second

void TeeterBehavior::RequestTeeter(bool ruckus, Callback callback) {
  if (controllerRef->GetLegCount() == 0) return Mind().Interrupt();
  if (!Accept(std::move(callback), "Attempting to teeter but we're already doing so.")) return;
  ruckusTeeter = ruckus;
  time = 0;
  controllerRef->buckRef->LockBucks();
  controllerRef->PlantLegs(4000, 4000);
  Complete();
}

void TeeterBehavior::RequestTeeterStop() {
  if (!End()) return;
  controllerRef->UnplantLegs();
  controllerRef->buckRef->UnlockBucks();
}

void TeeterBehavior::EachStep() {
  if (!IsRunning()) return;
  LegController& hub = *controllerRef;
  hub.PlantLegs(4000, 4000);
  time += StepSeconds();
  const float strength = hub.GetScale() * teeterMultiplier * (ruckusTeeter ? 1 : 0.1f);
  const float beat = std::clamp(std::sin(swaySpeed * time) - Roll() / swayAngle, -1.f, 1.f);
  const float sway = ruckusTeeter ? 0 : strength * beat;
  const TorqueUse use{.applyLimbCompensation = true, .modifyLegStrength = true};
  hub.TorqueBody(*hub.bodyBack, {sway, 0, 0}, use);
  hub.TorqueBody(*hub.bodyFront, {sway, 0, strength * std::sin(nodSpeed * time)}, use);
  if (ruckusTeeter) TorqueHeads({0, 0, headBangTorque * std::sin(nodSpeed * time)});
}
