// The dogs that are in the world.
#include "dog/registry/roster/DogRegistration.h"

#include "breeding/cocoon/Cocoon.h"
#include "core/objects/ObjectID.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/RaycastUtil.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/drawing/effects/Outline.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "progression/ghosts/GhostManager.h"

COMPONENT(DogRegistration)

bool DogRegistration::IsAtHome() const {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  return !scene || scene->currentGameMode == GameMode::HOME;
}

// --- finding them

std::vector<Ref<Object>> DogRegistration::GetAllDogs() const {
  std::vector<Ref<Object>> all;
  for (const IndexedDog& entry : index)
    if (entry.dog) all.push_back(entry.dog);
  return all;
}

std::vector<Ref<Object>> DogRegistration::GetAllInWorldOwnedDogs(bool includeGhosts) const {
  std::vector<Ref<Object>> all;
  const auto Collect = [&](const std::vector<uint64_t>& ids) {
    for (const uint64_t id : ids)
      if (const Ref<Object> dog = GetDogFromID(id)) all.push_back(dog);
  };
  Collect(roster.OwnedDogIDs());
  if (includeGhosts) Collect(roster.OwnedGhostIDs());
  return all;
}

Ref<Object> DogRegistration::GetDogFromID(uint64_t UID) const {
  const auto found = std::ranges::find(index, UID, &IndexedDog::id);
  return found != index.end() && found->dog ? found->dog : nullptr;
}

Ref<Object> DogRegistration::GetCocoonFromID(uint64_t dogID) const {
  for (const Ref<Object>& found : ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::COCOON))
    if (const auto cocoon = found->Get<Cocoon>(); cocoon && cocoon->associatedDogID == dogID) return found;
  return nullptr;
}

Ref<Object> DogRegistration::GetDogOrCocoonFromID(uint64_t dogID) {
  const SaveableDog* record = GetSaveableDogFromID(dogID);
  return record && record->inCocoon ? GetCocoonFromID(dogID) : GetDogFromID(dogID);
}

uint64_t DogRegistration::GetIDFromDog(Ref<Object> dog) const {
  if (const Ref<Cocoon> cocoon = dog->Get<Cocoon>()) return cocoon->associatedDogID;
  const Ref<ObjectID> id = dog->Get<ObjectID>();
  return id ? id->GetUID() : 0;
}

/// From where a dog or a thing is near to others.
static Vector3 StandpointOf(const Object& obj) {
  if (const auto legs = obj.Get<LegController>(); legs && legs->internalFacingObj)
    return legs->internalFacingObj->Position();
  const Ref<Body> body = obj.GetBelow<Body>();
  return body ? body->object->Position() : obj.Position();
}

void DogRegistration::GetNearbyDogList(Ref<Object> obj, std::vector<Ref<Object>>& list) const {
  list.clear();
  const Vector3 from = StandpointOf(*obj);
  for (const IndexedDog& entry : index) {
    if (!entry.dog || entry.dog == obj) continue;
    const Vector3 way = StandpointOf(*entry.dog) - from;
    const float distance = way.Length();
    if (distance <= nearbyDogDistance && !RaycastUtil::StageRaycast(obj->world, from, way.Normalized(), distance))
      list.push_back(entry.dog);
  }
}

void DogRegistration::StopAllDogBehaviors() const {
  for (const Ref<Object>& dog : GetAllDogs())
    if (const Ref<DogAI> mind = dog->Get<DogAI>()) mind->ForceInterruptBehavior();
}

// --- coming and going

void DogRegistration::RegisterDog(Ref<Object> dog, bool playerOwned) {
  for (const Ref<Outline>& outline : dog->GetAllBelow<Outline>(Include::All)) outline->isOccluder = true;
  if (!playerOwned) return;
  const uint64_t dogID = GetIDFromDog(dog);
  if (!GetDogFromID(dogID)) index.push_back({dogID, dog});
  if (IsAtHome()) lineup.Add(dogID);
  dogsChanged();
}

void DogRegistration::OnDogDestroyed(uint64_t dogID) {
  std::erase_if(index, [&](const IndexedDog& entry) { return entry.id == dogID; });
}

void DogRegistration::OnDogRemoved(Ref<Object> dog, bool fromTravel) {
  if (!dog) return Log::Error("Attempting to call OnDogRemoved() on a null dog.");
  if (!dog->Get<ObjectID>()) return;
  const uint64_t dogID = GetIDFromDog(dog);
  OnDogDestroyed(dogID);
  highQualityDogThumbnailsByID.erase(dogID);
  const SaveableDog* record = GetSaveableDogFromID(dogID);
  if (!record) return;

  if (const auto ghosts = GlobalIfAny<GhostManager>(); ghosts && record->isGhost) ghosts->DeIndexGhostIfFound(dogID);
  if (record->inCocoon) lineup.SetCocoonable(dogID, false);
  else lineup.Remove(dogID, false);

  if (!ObjectRegistration::IsIDTemporary(dogID)) {
    roster.OnOwnedDogStored(dogID);
  } else if (record->isGhost || !IsAtHome()) {
    roster.RemoveOwnedDog(*record);
    dogThumbnailsByID.erase(dogID);  // the id will be another dog's
  } else if (!fromTravel) {
    Log::Error(
        "Removing a dog that has a temporary ID but is marked as being owned by the player, but we are not in the "
        "breeding simulation.");
  }
  dogsChanged();
}

void DogRegistration::OnCocoonRemoved(Ref<Object> /*cocoon*/, uint64_t cocoonDogID) {
  OnDogDestroyed(cocoonDogID);
  lineup.Remove(cocoonDogID, false);
  if (roster.IsDogUIDOwned(cocoonDogID)) roster.OnOwnedDogStored(cocoonDogID);  // it may have been let go
  dogsChanged();
}

void DogRegistration::SafeDestroy(Ref<Object> removed, bool fromTravel) {
  if (!removed) return;
  if (const auto registration = removed->Get<RegisterTaggedObject>()) registration->SetSafeDestroy(fromTravel);
  removed->Remove();
}

// --- counts and the selection

int DogRegistration::GetNumberOfOwnedAndLoadingDogsIncludingGhosts() const {
  return GetInWorldOwnedDogsCount() + GetNumberOfOwnedDogsBeingLoaded() + requestIntentions;
}

int DogRegistration::GetNumberOfOwnedAndLoadingDogsMinusGhosts() const {
  const auto ghosts = std::ranges::count_if(roster.OwnedGhostIDs(), [&](uint64_t id) { return lineup.Has(id); });
  return GetInWorldOwnedDogsCount() - int(ghosts) + GetNumberOfOwnedDogsBeingLoaded(false);
}

void DogRegistration::SetIsHatching(bool val) {
  if (val && anyDogHatching) Log::Error("Potential hatch clash.");
  anyDogHatching = val;
}

void DogRegistration::SelectDog(std::optional<uint64_t> dogID, bool fromDoubleClick) {
  if (dogID) lineup.Select(*dogID, fromDoubleClick);
}

SaveableDog* DogRegistration::GetSelectedDog() {
  return lineup.Selected() ? GetSaveableDogFromID(*lineup.Selected()) : nullptr;
}
