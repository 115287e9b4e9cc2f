#include "dog/registry/roster/ObjectSpawnParticles.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/sound/Sound.h"
#include "player/inventory/InventoryItem.h"
#include "presentation/effects/ParticleBurst.h"

COMPONENT(ObjectSpawnParticles)

static Vector3 ChestOf(const Object& dog) {
  return dog.Get<LegController>()->bodyFront->Position();
}

void ObjectSpawnParticles::SetSpawnNewDog(DogRequest request) {
  const bool hasGenome = request.dogGene && !request.dogGene->dogGene.empty();
  request.useBaseGeneWithoutMutation |= !hasGenome && !request.randomGenome;
  dogToSpawn = std::move(request);
}

void ObjectSpawnParticles::SetContainedDog(const SaveableDog& newDog, std::vector<std::string> floraPool) {
  dogToSpawn = DogRequest{.existingDog = newDog, .customFloraPool = std::move(floraPool)};
}

void ObjectSpawnParticles::RegisterRequestIntention() {
  if (!std::exchange(requestIntention, true)) Global<DogRegistration>()->AddRequestIntention();
}

void ObjectSpawnParticles::WithdrawIntention() {
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (std::exchange(requestIntention, false) && dogs) dogs->RemoveRequestIntention();
}

void ObjectSpawnParticles::Created() {
  particleSystemRef = object->Get<Particles>();
  particleSystemRef->removesObject = false;  // not with what it carries
  if (const auto burst = object->Get<ParticleBurst>()) burst->Disable();
  CallIn(spawnTimer, [this] { Spawn(); });
}

void ObjectSpawnParticles::EachFrame() {
  if (existingDog) object->SetPosition(ChestOf(*existingDog));
  if (!isDone) return;
  if (particleSystemRef->loops) particleSystemRef->Stop();
  if (!particleSystemRef->IsPlaying()) object->Remove();
}

void ObjectSpawnParticles::Spawn() {
  WithdrawIntention();
  isDone = true;
  if (existingDog || dogToSpawn) SpawnDog();  // a dog to replace may be gone: stored, or another puff was quicker
  if (itemToSpawn) SpawnItem();
  if (existingDogToSpawn) SpawnExistingDog();
}

void ObjectSpawnParticles::SpawnDog() {
  const Ref<DogRegistration> dogs = Global<DogRegistration>();
  if (existingDog) {
    SaveableDog* record = dogs->GetSaveableDogFromDog(existingDog);
    if (!record) return;
    dogs->SaveDog(existingDog, true, false, saveGene);
    dogs->ClearCachedThumbnailsForSaveableDog(*record);
    dogToSpawn = DogRequest{.existingDog = *record, .respectMaxDogs = false, .posIsChest = true};
    DogRegistration::SafeDestroy(existingDog);
  }
  DogRequest request = *std::exchange(dogToSpawn, std::nullopt);
  request.pos = object->Position();
  request.callback = [self = Ref(this), orphaned = currentCallback](Ref<Object> dog) {
    if (self) self->DogCreationCallback(dog);
    else if (orphaned) orphaned(dog);
  };
  isDone = useReservedDog && !dogs->HasReservedDogs();
  if (useReservedDog) dogs->RequestReservedDog(std::move(request));
  else dogs->RequestNewDog(std::move(request));
}

void ObjectSpawnParticles::DogCreationCallback(Ref<Object> newDog) {
  isDone = true;
  if (!newDog) Log::Warning("Could not spawn dog.");  // the home may have filled up meanwhile
  Deliver(newDog);
  if (!newDog) return;  // it may have been sent away at once
  const Vector3 before = newDog->Position();
  if (!PlaceOrStore(*newDog)) return Log::Error("Couldn't find valid location for aged up dog!");
  if (attachToSpawnedDog) object->SetPosition(object->Position() + newDog->Position() - before);
  if (!dogSpawnSound.empty()) object->world.Get<Sound>().PlayAt(dogSpawnSound, ChestOf(*newDog));
}

void ObjectSpawnParticles::SpawnItem() {
  const Ref<Object> item = Make(itemToSpawn->itemBlueprint, object->Position());
  ObjectRegistration::registryRef->AssignID(item, itemToSpawn, false);
  Deliver(item);
  if (!objectSpawnSound.empty()) object->world.Get<Sound>().PlayAt(objectSpawnSound, object->Position());
}

void ObjectSpawnParticles::SpawnExistingDog() {
  existingDogToSpawn->SetWorldPose({object->Position(), {}, existingDogToSpawn->Scale()});
  existingDogToSpawn->Activate();
  if (PlaceOrStore(*existingDogToSpawn)) Deliver(existingDogToSpawn);
  else Log::Error("Couldn't find valid location for existing spawned dog!");
}

bool ObjectSpawnParticles::PlaceOrStore(Object& dog) {
  if (dog.Get<BoundingBoxComponent>()->MoveToGoodLocationInRoom(expectedRoomUID)) return true;
  dog.Remove();  // which puts it into the storage
  return false;
}

void ObjectSpawnParticles::Deliver(Ref<Object> spawned) {
  if (const auto callback = std::exchange(currentCallback, nullptr)) callback(spawned);
}
