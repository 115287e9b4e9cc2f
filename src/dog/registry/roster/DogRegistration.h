#pragma once
#include <deque>

#include "core/registry/Global.h"
#include "dog/registry/roster/DogLineup.h"
#include "dog/registry/roster/DogRequest.h"
#include "dog/registry/roster/DogRoster.h"

struct DogPortrait;
struct PlayerData;
struct SaveableDogs;
class Texture;

/// Where everybody finds the player's dogs: the bodies of those that are in the world, and the records of all. Every
/// body is built through its queue, one at a time. Wherever a dog is asked for, its cocoon stands for it.
class DogRegistration : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::DOG_REGISTRATION;

  int maxDogs = 10;  // in the world, ghosts included
  DogRoster roster;
  DogLineup lineup;

  /// A dog was added, stored, brought out, released, renamed or labelled.
  Signal<> dogsChanged;

  /// Not at the breeding centre, whose dogs are the player's for a while only.
  bool IsAtHome() const;

  // --- bodies. A dog counts from the moment that it is complete.

  /// In the order in which they came.
  std::vector<Ref<Object>> GetAllDogs() const;
  std::vector<Ref<Object>> GetAllInWorldOwnedDogs(bool includeGhosts = true) const;
  Ref<Object> GetDogFromID(uint64_t UID) const;
  Ref<Object> GetCocoonFromID(uint64_t dogID) const;
  /// The dog's body, or the cocoon that it is in.
  Ref<Object> GetDogOrCocoonFromID(uint64_t dogID);
  uint64_t GetIDFromDog(Ref<Object> dog) const;
  /// Fills the list anew with the other dogs that are close to the object, with no wall between.
  void GetNearbyDogList(Ref<Object> obj, std::vector<Ref<Object>>& list) const;
  void StopAllDogBehaviors() const;

  void RegisterDog(Ref<Object> dog, bool playerOwned);
  void OnDogRemoved(Ref<Object> dog, bool fromTravel);
  void OnCocoonRemoved(Ref<Object> cocoon, uint64_t cocoonDogID);
  void OnDogDestroyed(uint64_t dogID);
  /// Removes an object that must neither be saved nor go back to the inventory.
  static void SafeDestroy(Ref<Object> removed, bool fromTravel = false);

  /// Keeps this dog and all others from standing on each other's collision helpers.
  void UpdateDogCollision(Object& dog) const;
  /// From now on the dog neither thinks, walks, lays eggs nor makes a noise, and hangs where it is.
  static void MakeDogSuitableForUIDisplay(Object& dog);

  // --- records: the roster's own, null for a dog that the player doesn't own

  SaveableDog* GetSaveableDogFromID(uint64_t dogID) { return roster.GetSaveableDogByID(dogID); }
  SaveableDog* GetSaveableDogFromDog(Ref<Object> dog) { return GetSaveableDogFromID(GetIDFromDog(dog)); }
  /// Copies, the newest first, without ghosts.
  std::vector<SaveableDog> GetAllOwnedDogs();
  void UpdateSaveableDog(const SaveableDog& record);
  void SetDogLabel(uint64_t dogUID, DogLabelType newLabel);
  void SetDogName(uint64_t dogUID, const std::string& name);

  /// Gives one of the player's dogs, just built, its place in the index and its record in the roster.
  void IndexDog(Ref<Object> dog, const DogRequest& request);
  /// Writes a dog that the player owns for good into its record.
  void SaveDog(Ref<Object> dog, bool inWorld, bool inCocoon = false, bool saveGene = true);
  /// The record that any dog would have now.
  SaveableDog GenerateSaveableDogFromDog(Ref<Object> dog, std::optional<SaveableDogProfile> dogProfile = {},
                                         bool isGhost = false);
  /// Takes the dog, or its cocoon, out of the world and keeps its record.
  void StoreDog(uint64_t dogID);
  /// The dog goes for good, with its body or cocoon.
  void ReleaseAndRemoveDog(const SaveableDog& record);
  /// Moves the stored dog of a lost cocoon to the storage.
  void RemoveUnlinkedCocoon(uint64_t associatedDogID);

  SaveableDogs GetSavedDogs();
  /// When all stand in the world again, the cocoons are loaded and the curtain is told.
  void LoadSavedDogs(PlayerData& playerData, bool spawnDogs = true);

  // --- the queue

  /// At the cap a ghost gives way; without one the request's callback gets none, at once.
  void RequestNewDog(DogRequest request);
  void ReserveDogs(int numDogs) { reservedDogCount += numDogs; }
  bool HasReservedDogs() const { return reservedDogCount > 0; }
  /// Does nothing when no dog is reserved.
  void RequestReservedDog(DogRequest request);
  /// Announces a dog that will be asked for in a moment, so that the cap counts it already.
  void AddRequestIntention() { ++requestIntentions; }
  void RemoveRequestIntention() { --requestIntentions; }
  /// Nobody is called back.
  void CancelAllDogRequests();

  /// Replaces one of the player's dogs, in a puff, by one made from its record. Without `saveGene` the record keeps
  /// the genome that it has.
  void RebuildDog(Ref<Object> dog, bool saveGene = true);

  bool HasOutstandingDogRequests() const { return !dogRequests.empty(); }
  bool IsLoadingOwnedDogs() const;
  bool IsGivenDogBeingLoaded(uint64_t dogID) const;
  std::vector<uint64_t> GetListOfOwnedDogsBeingLoaded() const;

  // --- counts

  int GetMaxDogs() const { return maxDogs; }
  int GetDogCount() const { return int(index.size()) + reservedDogCount; }
  /// Those in cocoons too. None but at home.
  int GetInWorldOwnedDogsCount() const { return int(lineup.IDs().size()); }
  int GetNumberOfOwnedDogsBeingLoaded(bool includeGhosts = true) const;
  int GetNumberOfOwnedAndLoadingDogsIncludingGhosts() const;
  int GetNumberOfOwnedAndLoadingDogsMinusGhosts() const;

  bool AnyDogHatching() const { return anyDogHatching; }
  void SetIsHatching(bool val);

  // --- the selected dog

  void SelectDog(Ref<Object> dog) { SelectDog(GetIDFromDog(dog), false); }
  void SelectDog(std::optional<uint64_t> dogID, bool fromDoubleClick);
  void SelectNextDog() { lineup.StepSelection(1); }
  void SelectPreviousDog() { lineup.StepSelection(-1); }
  void RefreshSelectedDog() { SelectDog(lineup.Selected(), false); }
  std::optional<uint64_t> GetSelectedDogID() const { return lineup.Selected(); }
  SaveableDog* GetSelectedDog();
  std::vector<uint64_t> GetOrderedDogUIDs() const { return lineup.IDs(); }
  void SetCocoonableDog(Ref<Object> dog) { lineup.SetCocoonable(GetIDFromDog(dog), true); }

  // --- portraits; none where nothing is drawn

  /// The large one is there only while the dog is in the world; the small one stands in.
  std::shared_ptr<Texture> GetDefaultThumbnailForDogID(uint64_t dogID, bool useCocoonSprite = true,
                                                       bool highQuality = false);
  /// One of the player's dogs has sat for its portrait. A small one that it had stays.
  void CacheThumbnailForDog(Ref<Object> dog, const DogPortrait& portrait);
  /// For a core in the inventory that has no portrait: its dog is made once more, out of sight, to sit for one.
  void CacheThumbnailForCore(const SaveableDogCore& core);
  /// The dog is about to get other looks. It leaves the lineup until its new body is there, and stays selected.
  void ClearCachedThumbnailsForSaveableDog(SaveableDog& savedDog);

  // --- codes

  /// Whether the text is a dog's code. That dog is made, gets a new name and goes into the storage, whatever the cap;
  /// then `stored` gets its id, or none when it could not be made.
  bool TryImportDog(const std::string& dogCode, std::function<void(std::optional<uint64_t>)> stored = {});

  void Removed() override { CancelAllDogRequests(); }

 private:
  void AddOwnedDog(const SaveableDog& record);
  void UpdateSaveableDogFromDog(SaveableDog& record, Object& dog, bool inWorld, bool inCocoon, bool saveGene);
  void MoveToStorage(uint64_t dogID);
  void OnAllDogsLoaded();

  bool MakeRoomFor(const DogRequest& request);
  Routine ProcessDogRequests();
  Routine ProcessDogRequest();
  void OnDogCreated(Ref<Object> dog);
  void GiveUp(DogRequest& request);
  void WithdrawRequestsFor(uint64_t dogID);

  float nearbyDogDistance = 10;
  Template genePillParticles{"Particles/genePill"};
  std::string cocoonPortrait = "Icons/Cocoon";
  FIELDS(maxDogs, nearbyDogDistance, genePillParticles, cocoonPortrait)

  struct IndexedDog {
    uint64_t id;
    Ref<Object> dog;
  };
  std::vector<IndexedDog> index;

  std::deque<DogRequest> dogRequests;  // the first one is being worked on
  Running queueRoutine;
  Ref<Object> dogInTheMaking;
  int reservedDogCount = 0, requestIntentions = 0;
  bool dogLoadInProgress = false, anyDogHatching = false;

  std::map<uint64_t, std::shared_ptr<Texture>> dogThumbnailsByID, highQualityDogThumbnailsByID;
};
