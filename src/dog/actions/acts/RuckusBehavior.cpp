#include "dog/actions/acts/RuckusBehavior.h"

#include "dog/body/hub/LegController.h"
#include "dog/body/legs/Stabilizer.h"

COMPONENT(RuckusBehavior)

void RuckusBehavior::RequestRuckus(Callback callback) {
  if (!Accept(std::move(callback))) return;
  currentTorqueTime = 0;
  for (const LegStructure& leg : controllerRef->GetAllLegStructures()) leg.stabilizer->RequestRuckus();
  Complete();
}

void RuckusBehavior::RequestRuckusEnd() {
  if (!End()) return;
  for (const LegStructure& leg : controllerRef->GetAllLegStructures()) leg.stabilizer->RequestRuckusEnd();
}

void RuckusBehavior::EachStep() {
  if (!IsRunning() || currentTorqueTime >= startTorqueTime) return;
  const auto Jolt = [&] { return baseTorque + Dice().Between(-jiggleTorque, jiggleTorque); };
  for (const Ref<Object>& half : {controllerRef->bodyBack, controllerRef->bodyFront})
    controllerRef->TorqueBody(*half, {Jolt(), Jolt(), Jolt()}, {.rawTorque = true});
  currentTorqueTime += StepSeconds();
}
