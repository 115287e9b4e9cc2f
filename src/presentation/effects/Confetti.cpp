#include "presentation/effects/Confetti.h"

COMPONENT(ParticleBurstConfetti)
COMPONENT(ConfettiBurstController)

void ParticleBurstConfetti::SetController(Ref<ConfettiBurstController> newRef, int newOrder) {
  controllerRef = newRef;
  layer = newOrder;
}

void ParticleBurstConfetti::EndBurst() {
  if (controllerRef) controllerRef->OnBurstEnded();
}

void ConfettiBurstController::Created() {
  if (startDelay > 0) Run(StartRoutine());
  else SetUp();
}

Routine ConfettiBurstController::StartRoutine() {
  co_await Seconds(startDelay);
  SetUp();
}

void ConfettiBurstController::SetUp() {
  for (size_t i = 0; i < confettiMaterials.size(); ++i) {
    const Ref<Object> burst = object->world.Make(burstBase, {}, object);
    if (const Ref<Particles> particles = burst->GetBelow<Particles>(Include::All))
      particles->material = confettiMaterials[i];
    if (const Ref<ParticleBurstConfetti> own = burst->Get<ParticleBurstConfetti>()) own->SetController(this, int(i));
  }
}

void ConfettiBurstController::OnBurstEnded() {
  if (++destroyedBursts == confettiMaterials.size()) object->Remove();
}
