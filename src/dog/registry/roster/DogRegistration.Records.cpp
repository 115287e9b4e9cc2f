// From living dogs to their records, and from a saved game to both.
#include <ranges>

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/HighestID.h"
#include "dog/body/hub/LegController.h"
#include "dog/genome/GeneMigration.h"
#include "dog/registry/codes/GenomeText.h"
#include "dog/registry/labels/DogNames.h"
#include "dog/registry/portraits/DogPortrait.h"
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/roster/LiveState.h"
#include "engine/input/Window.h"
#include "home/DogHome.h"
#include "persistence/records/SaveFile.h"
#include "persistence/saving/SaveLoadManager.h"
#include "persistence/scenes/SceneTransition.h"
#include "progression/ghosts/GhostManager.h"

std::vector<SaveableDog> DogRegistration::GetAllOwnedDogs() {
  std::vector<SaveableDog> all;
  // Each id in the roster must have a record, since the result is used unchecked. The caller gets
  // copies, and changes to them do not reach the roster.
  for (const uint64_t dogID : roster.OwnedDogIDs()) all.push_back(*GetSaveableDogFromID(dogID));
  return all;
}

void DogRegistration::AddOwnedDog(const SaveableDog& record) {
  // Ghosts are let through because they live on temporary ids.
  if (ObjectRegistration::IsIDTemporary(record.dogID) && !record.isGhost && IsAtHome())
    return Log::Error("Attempting to add a dog with a temporary ID to the player's inventory.");
  roster.AddOwnedDog(record);
}

void DogRegistration::UpdateSaveableDog(const SaveableDog& record) {
  roster.UpdateSaveableDog(record);
  dogsChanged();
}

void DogRegistration::SetDogLabel(uint64_t dogUID, DogLabelType newLabel) {
  SaveableDog* record = GetSaveableDogFromID(dogUID);
  if (!record) return;
  // Choosing a label also ends the favorite mark.
  record->labelType = newLabel;
  record->favorite = false;
  dogsChanged();
}

void DogRegistration::SetDogName(uint64_t dogUID, const std::string& name) {
  SaveableDog* record = GetSaveableDogFromID(dogUID);
  if (!record) return;
  record->dogName = name;
  if (const Ref<Object> dog = GetDogFromID(dogUID)) dog->name = "Dog: " + name;
  dogsChanged();
}

// --- taking records

void DogRegistration::IndexDog(Ref<Object> dog, const DogRequest& request) {
  const uint64_t dogID = GetIDFromDog(dog);
  SaveableDog record = request.existingDog.value_or(SaveableDog{});
  // A new dog's record is read from its body. For one that existed, the request's record is used,
  // and its id must match the one GiveIdentity set; a ghost's may differ, as it has just got a
  // temporary one.
  if (!request.existingDog) record = GenerateSaveableDogFromDog(dog, request.dogProfile, request.isGhost);
  else if (record.dogID != dogID && !request.isGhost) Log::Error("Dog ID mis-match in IndexDog.");
  record.dogID = dogID;
  record.isGhost = request.isGhost;
  record.inWorld = true;
  record.inCocoon = false;

  // After loading, the roster already has the record, so it is overwritten in place and no second
  // one arises.
  if (SaveableDog* own = GetSaveableDogFromID(dogID)) {
    record.dogName = own->dogName;  // the player may have changed these while the dog waited
    record.labelType = own->labelType;
    record.favorite = own->favorite;
    *own = std::move(record);
  } else {
    AddOwnedDog(record);
  }
  index.push_back({dogID, dog});
}

SaveableDog DogRegistration::GenerateSaveableDogFromDog(Ref<Object> dog, std::optional<SaveableDogProfile> dogProfile,
                                                        bool isGhost) {
  if (!dogProfile) dogProfile = SaveableDogProfile{ChooseRandomDogName("", object->world.random)};
  SaveableDog record{
      .dogID = GetIDFromDog(dog), .dogName = dogProfile->defaultName, .dogProfile = dogProfile, .isGhost = isGhost};
  // The gene must be saved here, because the record is new and has none yet.
  UpdateSaveableDogFromDog(record, *dog, true, false, true);
  return record;
}

void DogRegistration::SaveDog(Ref<Object> dog, bool inWorld, bool inCocoon, bool saveGene) {
  if (!dog) return Log::Error("Attempting to save a null dog.");
  SaveableDog* record = GetSaveableDogFromDog(dog);
  // Dogs with temporary ids are not kept up to date, so their records stay as IndexDog wrote them.
  if (!record || ObjectRegistration::IsIDTemporary(record->dogID)) return;
  UpdateSaveableDogFromDog(*record, *dog, inWorld, inCocoon, saveGene);
}

void DogRegistration::UpdateSaveableDogFromDog(SaveableDog& record, Object& dog, bool inWorld, bool inCocoon,
                                               bool saveGene) {
  dog.name = "Dog: " + record.dogName;
  TakeLiveState(dog, record, saveGene);
  record.inWorld = inWorld;
  record.inCocoon = inCocoon;
  if (inCocoon) record.cocoonScale = dog.Root().LocalPose().scale.x;

  // Cleared first, so that an old position does not survive if there is no home or the chest is
  // outside the room's box. LoadSavedDogs then puts the dog in the middle of a room.
  record.bodyFrontPosition.reset();
  const auto home = GlobalIfAny<DogHome>();
  const auto legs = dog.Get<LegController>();
  if (!home || !legs) return;
  record.roomUID = home->GetRoomUIDForDog(&dog);
  const auto room = record.roomUID ? home->GetBBCForRoomUID(*record.roomUID) : nullptr;
  if (room && room->IsPointInsideBox(legs->bodyFront->Position()))
    record.bodyFrontPosition = legs->bodyFront->Position();
}

// --- leaving the world

void DogRegistration::StoreDog(uint64_t dogID) {
  // This may be a cocoon, which has no live state to save. A dog is saved before its body goes,
  // since the record is read from the body.
  const Ref<Object> body = GetDogOrCocoonFromID(dogID);
  if (const Ref<Object> dog = GetDogFromID(dogID)) SaveDog(dog, false);
  SafeDestroy(body);
  MoveToStorage(dogID);
}

void DogRegistration::MoveToStorage(uint64_t dogID) {
  SaveableDog* record = GetSaveableDogFromID(dogID);
  if (!record) return;
  OnDogDestroyed(dogID);
  lineup.Remove(dogID, false);
  if (GetSelectedDogID() == dogID) SelectNextDog();  // it was to come back with a new body
  // If no other dog could take over the selection, it ends here, so that a stored dog does not
  // stay selected.
  if (GetSelectedDogID() == dogID) lineup.Deselect();
  record->inWorld = false;
  // A ghost is not kept in storage: its record goes, and `record` must not be used after this.
  if (record->isGhost) roster.RemoveOwnedDog(*record);
  else roster.OnOwnedDogStored(dogID);
  dogsChanged();
}

void DogRegistration::ReleaseAndRemoveDog(const SaveableDog& record) {
  const uint64_t dogID = record.dogID;
  if (const auto ghosts = GlobalIfAny<GhostManager>(); ghosts && record.isGhost) ghosts->DeIndexGhostIfFound(dogID);
  // A waiting wish would otherwise bring the dog back after its record is gone. When the queue
  // later gives that wish up, MoveToStorage finds no record and does nothing.
  WithdrawRequestsFor(dogID);
  SafeDestroy(GetDogOrCocoonFromID(dogID));
  OnDogDestroyed(dogID);
  dogThumbnailsByID.erase(dogID);
  lineup.Remove(dogID, false);
  // `record` may be the roster's own entry, so removing it comes after its other uses.
  roster.RemoveOwnedDog(record);
  dogsChanged();
}

// The dog is not lost with its cocoon: its record goes to storage.
void DogRegistration::RemoveUnlinkedCocoon(uint64_t associatedDogID) {
  MoveToStorage(associatedDogID);
  Log::Warning("Removing an unlinked cocoon for dogID: " + std::to_string(associatedDogID));
}

// --- saved games

SaveableDogs DogRegistration::GetSavedDogs() {
  SaveableDogs saved;
  for (const uint64_t dogID : roster.OwnedDogIDs()) {
    if (ObjectRegistration::IsIDTemporary(dogID)) {
      Log::Error("Attempting to save a dog with a temporary ID. This should never happen.");
      continue;
    }
    const SaveableDog& record = *GetSaveableDogFromID(dogID);
    const Ref<Object> dog = GetDogFromID(dogID);
    // Dogs with a body are read afresh. Those in cocoons or in storage were written when they went
    // there. SaveDog changes the record in place, so `record` shows the new state below.
    if (dog && record.inWorld && !record.inCocoon) SaveDog(dog, true);
    // Packs the copy that goes into the file; the roster's record stays unpacked for use.
    PackGenes(saved.dogs.emplace_back(record).dogGene);
  }
  return saved;
}

/// A dog that was saved without an id of its own needs one, and so does its cocoon.
static void GiveOwnID(SaveableDog& dog, PlayerData& playerData) {
  // The counter is taken from the saved game first, so that the new id continues from there.
  ObjectRegistration::registryRef->LoadIDCounter(&playerData);
  const uint64_t oldID = std::exchange(dog.dogID, ObjectRegistration::registryRef->GetNewIDForBrokenDog());
  if (!dog.inCocoon || !playerData.worldTaggedObjectsHome) return;
  // Just the first match is relinked. If two dogs in cocoons both have id 7, the second dog gets a
  // new id, say 50, and one cocoon goes with it. The other must stay with 7, or the first dog
  // would have none.
  for (SaveableTaggedObject& saved : playerData.worldTaggedObjectsHome->cocoons)
    if (saved.cocoon && saved.cocoon->associatedDogID == oldID) {
      saved.cocoon->associatedDogID = dog.dogID;
      return;
    }
}

/// The first dog reads its files and prepares the drawing of dogs, which takes several frames' time. In a home without
/// dogs, one that nobody sees does that behind the curtain.
static DogRequest Rehearsal() {
  const auto Dismiss = [](Ref<Object> dog) {
    if (!dog) return;
    // The saved picture is thrown away: drawing and saving it once is what prepares the later
    // ones.
    DogPortrait::Of(*dog).Save();
    dog->Remove();
  };
  return {.pos = backstage,
          .callback = Dismiss,
          .useBaseGeneWithoutMutation = true,
          .customDogAge = DogAge::ADULT,
          .isDisplayDog = true};
}

void DogRegistration::LoadSavedDogs(PlayerData& playerData, bool spawnDogs) {
  dogLoadInProgress = true;
  std::vector<SaveableDog> saved;
  if (playerData.dogs) {
    // Temporary ids are lent for a while only. In a damaged file, an id may be another dog's or higher than any
    // counter.
    std::set<uint64_t> taken;
    // The order of the tests matters: an id enters `taken` only if it is neither temporary nor too
    // high. Of two dogs with the same id, the first in the file keeps it.
    for (SaveableDog& dog : playerData.dogs->dogs)
      if (ObjectRegistration::IsIDTemporary(dog.dogID) || dog.dogID >= highestID || !taken.insert(dog.dogID).second)
        GiveOwnID(dog, playerData);
    // Copied after the ids are mended, so `playerData` has the new ones too, while unpacking and
    // migration below touch the copy alone.
    saved = playerData.dogs->dogs;
  }
  for (SaveableDog& dog : saved | std::views::reverse) {  // each goes to the front, and the file has the newest first
    UnpackGenes(dog.dogGene);
    MigrateSaveableDogGene(dog.dogGene);
    if (!LoadPortrait(dog.thumbSet)) dog.thumbSet.reset();  // it is drawn anew with the dog
    AddOwnedDog(dog);
  }

  const auto home = GlobalIfAny<DogHome>();
  // A loop of its own, so that all records are in the roster before the first wish. One that is
  // refused for lack of room reaches MoveToStorage, which does nothing without a record.
  for (const SaveableDog& dog : saved | std::views::reverse) {
    if (!spawnDogs || !dog.inWorld || dog.inCocoon) continue;
    // Set if there is a home but the dog's room is unknown or gone. Its saved position is then of
    // no use, and it goes to the middle of the target room.
    const Ref<Object> room =
        home && !(dog.roomUID && home->GetRoomForUID(*dog.roomUID)) ? home->GetTargetRoom() : nullptr;
    const bool keepsPlace = dog.bodyFrontPosition && !room;
    const Vector3 middle = home ? home->GetPosForRoom(dog.roomUID, room) : Vector3();
    // The saved position is that of `bodyFront`, not of the feet, so PutInPlace has to be told.
    RequestNewDog(
        {.pos = keepsPlace ? Vector3(*dog.bodyFrontPosition) : middle, .existingDog = dog, .posIsChest = keepsPlace});
  }
  dogsChanged();
  if (dogRequests.empty() && spawnDogs && Window::Current()) RequestNewDog(Rehearsal());
  // With an empty queue no routine runs that could report the end of loading.
  if (dogRequests.empty()) OnAllDogsLoaded();
}

void DogRegistration::OnAllDogsLoaded() {
  dogLoadInProgress = false;
  // The roster has the newest dog first, so going backwards adds the cocoons in the order in which
  // the dogs came.
  for (const uint64_t dogID : roster.OwnedDogIDs() | std::views::reverse)  // behind those that can be played with
    if (const SaveableDog& dog = *GetSaveableDogFromID(dogID); dog.inWorld && dog.inCocoon && IsAtHome())
      lineup.Add(dogID);
  if (const auto saves = SaveLoadManager::Current()) saves->LoadCocoons();
  if (const auto transition = GlobalIfAny<SceneTransition>()) transition->OnAllDogsLoaded(false);
}
