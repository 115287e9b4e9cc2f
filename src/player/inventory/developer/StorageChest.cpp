/*
 * Turns loose objects into records and back. Store destroys the object only once it has a record,
 * and TakeOut erases the record only once the object is loaded, so a failure either way leaves the
 * thing where it was. Records are addressed by index, and an erase moves the later ones down by
 * one.
 */
#include "player/inventory/developer/StorageChest.h"

#include "core/objects/ObjectID.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/rooms/RoomBase.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/developer/StorageChestGUIController.h"

COMPONENT(StorageChest)

void StorageChest::Begin() {
  associatedRoom = object->GetOrAdd<BoundingBoxComponent>()->GetCurrentRoom(false);
  if (!associatedRoom) Log::Error("No valid room found for Storage Chest.");
}

std::vector<Ref<Object>> StorageChest::StorableObjects() {
  std::vector<Ref<Object>> things = ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::ALL);
  // Things without an ObjectID or a path go too, since the window finds a record's item by its
  // path.
  std::erase_if(things, [](const Ref<Object>& thing) {
    const Ref<ObjectID> id = thing->Get<ObjectID>();
    return thing->tag == Tags::COCOON || !id || Global<InventoryManager>()->GetPathForItem(id->item).empty();
  });
  return things;
}

void StorageChest::Store(Ref<Object> thing) {
  const auto record =
      thing ? ObjectRegistration::registryRef->GetSaveableTaggedObjectForObject(thing, false) : std::nullopt;
  if (!record) return;
  containedItems.push_back(*record);
  DogRegistration::SafeDestroy(thing);
}

void StorageChest::TakeOut(size_t index) {
  // at() throws on an index past the end, so Trash, which does not check, gets a valid one here.
  const Ref<Object> thing = ObjectRegistration::registryRef->LoadTaggedObject(containedItems.at(index), true, false);
  if (!thing) return;
  Trash(index);
  thing->SetPosition(object->WorldPose().Outward(outlet));
  thing->GetOrAdd<BoundingBoxComponent>()->MoveToGoodLocation();
}

void StorageChest::OnClickInternal() {
  object->world.Make(storageChestGUI)->Get<StorageChestGUIController>()->SetStorageRef(this);
}
