#pragma once
#include <deque>
#include <map>

#include "core/registry/Global.h"
#include "core/util/Tags.h"
#include "engine/scene/Template.h"

class ReservableObject;
enum class ReservableObjectType;
class SaveLoadManager;
struct InventoryItem;
struct PlayerData;
struct SaveableTaggedObject;
struct SaveableTaggedObjects;

/// Where everything in a scene is found: its services by their slots (see Global.h), its objects by kind
/// and id. Each scene has its own.
class ObjectRegistration : public Component {
 public:
  static inline Ref<ObjectRegistration> registryRef;  // of the current scene

  // --- services

  /// A slot that is taken changes hands.
  void RegisterGlobalObject(Ref<Object> objectRef, GlobalObject objectType);
  /// None when the slot is empty, which is an error unless it is allowed.
  Ref<Object> GetGlobalObject(GlobalObject objectType, bool nullAllowed = false) const;

  // --- ids of free objects. The first thousand are lent for a while, the others are given once and for ever.

  void AssignID(Ref<Object> obj, const InventoryItem* itemType, bool useTemporaryID);
  static bool IsIDTemporary(uint64_t uid) { return uid < numberOfTemporaryIDs; }
  /// For a stored dog whose own id cannot be kept.
  uint64_t GetNewIDForBrokenDog() { return IDCounter++; }
  uint64_t GetUIDForObject(Ref<Object> obj) const;
  Ref<Object> GetObjectForUID(uint64_t uid) const;
  Ref<Object> GetPlaceableObjectForUID(uint64_t uid) const;

  /// Answers the id under which the object is known from now on: another one when this is taken.
  uint64_t RegisterID(uint64_t uid, Ref<Object> obj);
  /// False, and nothing happens, when another object has taken the id over since this one was removed.
  bool UnregisterID(uint64_t uid, Ref<Object> obj);

  void SaveIDCounter(PlayerData& data) const;
  /// Call it before the recorded objects are made: new ids begin above all that the record mentions.
  void LoadIDCounter(const PlayerData* data);

  // --- objects by kind

  void RegisterTaggedObject(Ref<Object> objectRef, TagsEnum tagType);
  void RegisterPlaceableObject(Ref<Object> objectRef, TagsEnum tagType);
  void UnregisterTaggedObject(Ref<Object> objectRef, TagsEnum tagType);
  void UnregisterPlaceableObject(Ref<Object> objectRef, TagsEnum tagType);

  /// Free objects first, then those on floor grids.
  std::vector<Ref<Object>> GetAllObjectsForTag(TagsEnum tagType) const;
  bool DoObjectsExistForTag(TagsEnum tag) const;
  bool DoObjectsExistForTags(const std::vector<TagsEnum>& tagsList) const;
  /// Whether one of them is not in use by another dog.
  bool DoFreeObjectsExistForTag(TagsEnum tag, uint64_t existingDogUID) const;

  /// Gives an object what all objects of the world have: a guard, sounds, dust, a menu.
  static void AddRegisteredComponents(Ref<Object> obj, bool placeableObject);

  // --- objects that serve one dog at a time

  void RegisterReservableObject(Ref<ReservableObject> obj);
  void UnregisterReservableObject(Ref<ReservableObject> obj);
  bool DoReservableObjectsExistForType(ReservableObjectType wantedType) const;
  std::vector<Ref<ReservableObject>> GetAllReservableObjectsOfType(ReservableObjectType wantedType) const;

  // --- loading the game

  void InitializeSaveLoadManager();
  void LoadData(bool loadPenData, bool fromMainMenu);
  Ref<SaveLoadManager> saveLoadManager;

  // --- records of free objects: all that is registered, but for dogs

  SaveableTaggedObjects GetSavedTaggedObjects();
  /// Nothing for an object that is not saved. Without a scene piece the record holds its size, but not its place.
  std::optional<SaveableTaggedObject> GetSaveableTaggedObjectForObject(Ref<Object> obj, bool saveScenePieceInfo);
  void LoadTaggedObjects(const SaveableTaggedObjects* objs);
  /// None when its item is not in the catalogue.
  Ref<Object> LoadTaggedObject(const SaveableTaggedObject& record, bool loadComponents, bool tryLoadFullObject);
  /// Also stores the dogs whose cocoons are lost.
  void LoadCocoons(const SaveableTaggedObjects* objs);
  /// The game is saved and the scene is about to be left.
  void PrepareForTravel();

  Template objectIndicatorBlueprint;  // the menu that objects show
  FIELDS(objectIndicatorBlueprint)

  void Created() override;
  void Quitting() override { isShuttingDown = true; }

 private:
  using Objects = std::map<uint64_t, Ref<Object>>;
  using Lists = std::map<TagsEnum, std::vector<Ref<Object>>>;

  void DataLoadedCallback(bool result);
  void KeepCounterAbove(uint64_t uid);

  static constexpr uint64_t numberOfTemporaryIDs = 1000;
  uint64_t IDCounter = numberOfTemporaryIDs;
  std::deque<uint64_t> availableTemporaryIDs;
  bool isShuttingDown = false;
  bool shouldLoadPenData = false, loadingFromMainMenu = false;

  std::map<GlobalObject, Ref<Object>> registeredGlobalObjects;
  Objects UIDObjectCache, UIDPlaceableObjectCache;
  Lists registeredTagsObjects, registeredPlaceableTagsObjects;

  uint64_t reservableObjectIDCounter = 0;
  std::map<uint64_t, Ref<ReservableObject>> UIDReservableObjectCache;
  std::map<ReservableObjectType, std::vector<uint64_t>> registeredReservableObjects;
};
