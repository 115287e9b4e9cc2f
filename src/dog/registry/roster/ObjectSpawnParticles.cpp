#include "dog/registry/roster/ObjectSpawnParticles.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/sound/Sound.h"

COMPONENT(ObjectSpawnParticles)

static Vector3 ChestOf(const Object& dog) {
  return dog.Get<LegController>()->bodyFront->Position();
}

void ObjectSpawnParticles::Created() {
  particleSystemRef = object->Get<Particles>();
  CallIn(spawnTimer, [this] { SpawnDog(); });
}

void ObjectSpawnParticles::EachFrame() {
  if (existingDog) object->SetPosition(ChestOf(*existingDog));
}

void ObjectSpawnParticles::SpawnDog() {
  if (!existingDog) return particleSystemRef->Stop();  // it was stored meanwhile, or another puff was quicker
  const Ref<DogRegistration> dogs = Global<DogRegistration>();
  dogs->SaveDog(existingDog, true, false, saveGene);
  const auto Arrive = [self = Ref(this)](Ref<Object> dog) {
    if (self) self->DogCreationCallback(dog);
  };
  dogs->RequestNewDog(
      {.pos = object->Position(), .existingDog = dogs->GetSaveableDogFromDog(existingDog), .callback = Arrive}, true);
  DogRegistration::SafeDestroy(existingDog, false);
}

void ObjectSpawnParticles::DogCreationCallback(Ref<Object> newDog) {
  particleSystemRef->Stop();
  if (newDog->Get<BoundingBoxComponent>()->MoveToGoodLocation()) {
    object->world.Get<Sound>().PlayAt(dogSpawnSound, ChestOf(*newDog));
    return;
  }
  newDog->Remove();  // which puts it into the storage
  Log::Error("Couldn't find valid location for aged up dog!");
}
