#pragma once
#include "persistence/records/WorldRecords.h"
#include "player/hand/ClickableObject.h"

class RoomBase;

/// Keeps loose things as records, for as long as it stands: they are in no saved game. A click opens its window.
class StorageChest : public ClickableObject {
 public:
  /// All loose things of the catalogue, in whatever room, but for cocoons.
  static std::vector<Ref<Object>> StorableObjects();
  const std::vector<SaveableTaggedObject>& GetAllContainedItems() const { return containedItems; }
  /// The room in which it was put up.
  Ref<RoomBase> GetAssociatedRoom() const { return associatedRoom; }

  /// What cannot be recorded stays where it is.
  void Store(Ref<Object> thing);
  /// It comes to lie near the chest.
  void TakeOut(size_t index);
  void Trash(size_t index) { containedItems.erase(containedItems.begin() + ptrdiff_t(index)); }

  void Begin() override;

 private:
  void OnClickInternal() override;

  Template storageChestGUI;
  Vector3 outlet{0, 1, -2.5f};
  FIELDS_AND(ClickableObject, storageChestGUI, outlet)

  std::vector<SaveableTaggedObject> containedItems;
  Ref<RoomBase> associatedRoom;
};
