#include "dog/registry/roster/DogRegistration.h"

#include "breeding/cocoon/Cocoon.h"
#include "core/objects/ObjectID.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogCreation.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "player/inventory/InventoryManager.h"

COMPONENT(DogRegistration)

PlayerInventory* DogRegistration::Inventory() const {
  const auto manager = GlobalIfAny<InventoryManager>();
  return manager ? &manager->playerInventory : nullptr;
}

void DogRegistration::RequestNewDog(DogRequest request, bool playerOwned, bool useTemporaryID) {
  const auto Done = std::exchange(request.callback, nullptr);
  const std::optional<uint64_t> ownID =
      playerOwned && request.existingDog ? std::optional(request.existingDog->dogID) : std::nullopt;
  const bool isGhost = request.isGhost;
  request.callback = [=, self = Ref(this)](Ref<Object> dog) {
    const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
    if (!self || !registry) return;
    if (ownID) dog->Add<ObjectID>()->SetUID(*ownID);
    else registry->AssignID(dog, nullptr, useTemporaryID);
    dog->Add<BoundingBoxComponent>()->markDogPosition = true;
    if (ownID) self->SaveDog(dog, true, false, true);
    else if (playerOwned)
      self->UpdateSaveableDog({.dogGene = dog->Get<MasterDogGene>()->GetSaveableDogGene(),
                               .dogID = registry->GetUIDForObject(dog),
                               .brain = dog->Get<DoggyBrain>()->Save(),
                               .inWorld = true,
                               .isGhost = isGhost});
    const auto registration = dog->Add<RegisterTaggedObject>();
    registration->objectType = TagsEnum::DOG;
    registration->ManualRegister(playerOwned);
    if (Done) Done(dog);
  };
  DogCreation::Make(object->world, std::move(request));
}

void DogRegistration::RebuildDog(Ref<Object> dog, bool saveGene) {
  if (!GetSaveableDogFromDog(dog)) return Log::Error("A dog without a record cannot be rebuilt: " + dog->name);
  const Ref<Object> puff = Make(genePillParticles, dog->Get<LegController>()->bodyFront->Position());
  puff->SetLocalScale(dog->Scale());
  ObjectSpawnParticles& spawner = *puff->Get<ObjectSpawnParticles>();
  spawner.SetExistingDog(dog);
  spawner.SetSaveGene(saveGene);
  if (const Ref<DogAI> mind = dog->Get<DogAI>()) mind->AIEnabled = false;
}

void DogRegistration::RegisterDog(Ref<Object> dog, bool playerOwned) {
  if (!playerOwned) return;
  dogs[GetIDFromDog(dog)] = dog;
  registered.push_back(dog);
}

void DogRegistration::OnDogRemoved(Ref<Object> dog, bool /*fromTravel*/) {
  if (!dog) return Log::Error("Attempting to call OnDogRemoved() on a null dog.");
  std::erase_if(dogs, [&](const auto& entry) { return entry.second == dog; });
  std::erase(registered, dog);
}

void DogRegistration::OnCocoonRemoved(Ref<Object> /*cocoon*/, uint64_t cocoonDogID) {
  dogs.erase(cocoonDogID);
}

std::vector<Ref<Object>> DogRegistration::GetAllDogs() const {
  std::vector<Ref<Object>> all = registered;
  std::erase_if(all, [](const Ref<Object>& dog) { return !dog; });
  return all;
}

Ref<Object> DogRegistration::GetDogFromID(uint64_t UID) const {
  const auto found = dogs.find(UID);
  return found != dogs.end() && found->second ? found->second : nullptr;
}

uint64_t DogRegistration::GetIDFromDog(Ref<Object> dog) const {
  if (const Ref<Cocoon> cocoon = dog->Get<Cocoon>()) return cocoon->associatedDogID;
  const Ref<ObjectID> id = dog->Get<ObjectID>();
  return id ? id->GetUID() : 0;
}

void DogRegistration::SaveDog(Ref<Object> dog, bool inWorld, bool inCocoon, bool saveGene) {
  if (!dog) return Log::Error("Attempting to save a null dog.");
  std::optional<SaveableDog> record = GetSaveableDogFromDog(dog);
  if (!record || ObjectRegistration::IsIDTemporary(record->dogID)) return;
  record->inWorld = inWorld;
  record->inCocoon = inCocoon;
  if (const auto gene = dog->GetBelow<MasterDogGene>(); gene && saveGene) record->dogGene = gene->GetSaveableDogGene();
  if (const auto brain = dog->GetBelow<DoggyBrain>()) record->brain = brain->Save();
  UpdateSaveableDog(*record);
}

std::vector<SaveableDog> DogRegistration::GetAllOwnedDogs() const {
  const PlayerInventory* inventory = Inventory();
  return inventory ? inventory->dogs : std::vector<SaveableDog>();
}

std::optional<SaveableDog> DogRegistration::GetSaveableDogFromID(uint64_t dogID) const {
  for (const SaveableDog& dog : GetAllOwnedDogs())
    if (dog.dogID == dogID) return dog;
  return std::nullopt;
}

std::optional<SaveableDog> DogRegistration::GetSaveableDogFromDog(Ref<Object> dog) const {
  return GetSaveableDogFromID(GetIDFromDog(dog));
}

void DogRegistration::UpdateSaveableDog(const SaveableDog& record) {
  if (PlayerInventory* inventory = Inventory()) inventory->UpdateDog(record);
}

void DogRegistration::RemoveUnlinkedCocoon(uint64_t associatedDogID) {
  if (std::optional<SaveableDog> record = GetSaveableDogFromID(associatedDogID)) {
    record->inWorld = false;
    UpdateSaveableDog(*record);
  }
  dogs.erase(associatedDogID);
  Log::Warning("Removing an unlinked cocoon for dogID: " + std::to_string(associatedDogID));
}

void DogRegistration::SafeDestroy(Ref<Object> removed, bool fromTravel) {
  if (!removed) return;
  if (const auto registration = removed->Get<RegisterTaggedObject>()) registration->SetSafeDestroy(fromTravel);
  removed->Remove();
}

bool DogRegistration::TryImportDog(const std::string& /*dogCode*/, const std::function<void(Ref<Object>)>&) {
  Log::Warning("Dogs cannot be made from a code yet.");
  return false;
}
