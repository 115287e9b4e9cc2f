#include "presentation/effects/developer/LoveBurst.h"

COMPONENT(LoveBurst)

void LoveBurst::Created() {
  particleSystemRef = object->Get<Particles>();
  if (const Ref<MeshRenderer> mesh = object->Get<MeshRenderer>()) mesh->Disable();
}

void LoveBurst::TriggerEntered(Collider&) {
  if (particleSystemRef && !particleSystemRef->IsPlaying()) particleSystemRef->Play();
}
