#include "dog/actions/toys/InteractableDogStack.h"

#include "engine/physics/Physics.h"

COMPONENT(InteractableDogStack)

void InteractableDogStack::Enabled() {
  object->world.Get<Physics>().IgnoreEachOther(object->GetAllBelow<Collider>(Include::All));
}

void InteractableDogStack::EachStep() {
  if (currentSpinTimer <= 0) return;
  for (const Ref<Body>& head : headList) head->AddTorque({0, spinTorque, 0});
  currentSpinTimer = std::max(currentSpinTimer - StepSeconds(), 0.f);
}
