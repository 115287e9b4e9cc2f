/*
 * Turns registered objects into records for saved games and makes objects from them again. One
 * list of component kinds serves both directions. Saving chooses where the scene piece comes from:
 * the item saved in the object's place, the ghost that has swallowed it, or the object itself.
 * Loading makes the item's template, then applies pose or scale, id and name, and the component
 * states last. Cocoons are loaded apart, in two passes, and afterwards dogs left without one are
 * unlinked in the roster.
 */
#include "core/registry/ObjectRegistration.h"
#include "breeding/cocoon/Cocoon.h"
#include "breeding/eggs/DogEgg.h"
#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectID.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/TweenPivot.h"
#include "dog/actions/digestion/GhostEatBehavior.h"
#include "dog/actions/objects/Pill.h"
#include "dog/registry/memorials/CrackedDogCore.h"
#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/roster/DogRegistration.h"
#include "gut_garden/garden/Ivy.h"
#include "gut_garden/garden/PlantController.h"
#include "home/dens/Hole.h"
#include "player/inventory/InventoryManager.h"

// --- what single components keep

/// Calls `use` with each kind of component that an object has, together with its place in the record.
static void ForComponents(Object& obj, auto& record, const auto& use) {
  // The record is const when loading and not when saving, so one list of pairs does for both and
  // neither can miss a kind that the other knows.
  const auto Use = [&]<class T>(const Ref<T>& component, auto& place) {
    if (component) use(*component, place);
  };
  Use(obj.Get<Eatable>(), record.eatable);
  Use(obj.Get<PlantController>(), record.plant);
  // Ivy shares the plant's place, so a record can keep only one of the two states; with both
  // components, the Ivy's would be the one saved.
  Use(obj.Get<Ivy>(), record.plant);
  Use(obj.Get<Cocoon>(), record.cocoon);
  Use(obj.Get<Pill>(), record.pill);
  Use(obj.Get<DogCore>(), record.core);
  Use(obj.Get<CrackedDogCore>(), record.crackedCore);
  Use(obj.Get<DogEgg>(), record.egg);
}

static void SaveComponents(Object& obj, SaveableTaggedObject& record) {
  ForComponents(obj, record, [](auto& component, auto& place) { place = component.Save(); });
}

static void LoadComponents(Object& obj, const SaveableTaggedObject& record) {
  ForComponents(obj, record, [](auto& component, const auto& place) {
    // An empty place leaves the component as it is. Places for components that the object lacks
    // are passed over.
    if (place) component.Load(*place);
  });
}

// --- saving

static std::optional<SerializableScenePiece> SaveEaten(Ref<Object> obj, uint64_t ghostID) {
  const auto dogs = Global<DogRegistration>();
  const Ref<Object> ghost = dogs ? dogs->GetDogFromID(ghostID) : nullptr;
  const auto belly = ghost ? ghost->GetBelow<GhostEatBehavior>() : nullptr;
  return belly ? belly->GetSaveableEatenObject(obj) : std::nullopt;
}

/// The size of a template's top object, found by making one where nothing notices.
static Vector3 SizeOf(const Template& recipe, World& world) {
  const Ref<Object> sample = world.Make("Sample");
  sample->Deactivate();
  const Ref<Object> model = world.Make(recipe, {}, sample);
  const Vector3 scale = model ? model->LocalPose().scale : Vector3{1, 1, 1};
  sample->RemoveNow();
  return scale;
}

std::optional<SaveableTaggedObject> ObjectRegistration::GetSaveableTaggedObjectForObject(Ref<Object> obj,
                                                                                         bool saveScenePieceInfo) {
  const auto registration = obj->Get<::RegisterTaggedObject>();
  const auto id = obj->Get<ObjectID>();
  const auto inventory = Global<InventoryManager>();
  // There is no record for an object without an ObjectID, nor for one whose registration says not
  // to save it. An object without a registration can be saved.
  if (!id || !inventory || (registration && !registration->canSaveLoad)) return std::nullopt;

  const InventoryItem* alternative = registration ? registration->saveAsAlternativeItem : nullptr;
  SaveableTaggedObject record;
  // Name and item come from the alternative, but the id and the component states are the object's
  // own. Food that is saved as its bones loads as bones, and a state that bones have no component
  // for is ignored.
  record.savedName = alternative ? alternative->itemName : obj->name;
  record.objID = id->GetUID();
  record.itemPath = inventory->GetPathForItem(alternative ? alternative : id->item);
  SaveComponents(*obj, record);
  if (!saveScenePieceInfo) {
    record.objectScale = RestPoseOf(*obj).scale;
    return record;
  }
  if (alternative) {
    const auto box = obj->Get<BoundingBoxComponent>();
    // The box's centre, as in SpawnReplacement, so the loaded item appears where it would if the
    // object were removed now.
    const Vector3 place = box ? box->GetBoxCenter() : obj->Position();
    record.scenePiece.emplace(*obj, record.savedName);
    record.scenePiece->transform.position = place;
    record.scenePiece->transform.localScale = SizeOf(alternative->itemBlueprint, obj->world);
    record.scenePiece->transform.rotation = {};
  } else if (const auto ghost = ObjectConnectionsManager::GhostWith(obj)) {
    record.scenePiece = SaveEaten(obj, *ghost);
  } else {
    record.scenePiece.emplace(*obj);
  }
  return record;
}

SaveableTaggedObjects ObjectRegistration::GetSavedTaggedObjects() {
  SaveableTaggedObjects all;
  // Dogs are left out, since the roster saves them. Cocoons go into a list of their own for
  // LoadCocoons.
  for (const auto& [kind, objects] : registeredTagsObjects)
    for (const Ref<Object>& obj : objects)
      if (auto record = obj && kind != TagsEnum::DOG ? GetSaveableTaggedObjectForObject(obj, true) : std::nullopt)
        (kind == TagsEnum::COCOON ? all.cocoons : all.objects).push_back(std::move(*record));
  return all;
}

// --- loading

Ref<Object> ObjectRegistration::LoadTaggedObject(const SaveableTaggedObject& record, bool loadComponents,
                                                 bool tryLoadFullObject) {
  const auto inventory = Global<InventoryManager>();
  const InventoryItem* item = inventory ? inventory->GetItemForPath(record.itemPath) : nullptr;
  const Ref<Object> obj = item ? object->world.Make(item->itemBlueprint) : nullptr;
  if (!obj) {
    Log::Error("No valid matching Inventory Item found for: " + record.itemPath);
    return nullptr;
  }
  if (tryLoadFullObject && record.scenePiece) record.scenePiece->Load(*obj);
  else if (record.objectScale) LoadScale(*obj, *record.objectScale);
  // The id is given right away, because an object that registers itself at the end of its first
  // frame is listed only if it has an ObjectID by then.
  const Ref<ObjectID> id = obj->Add<ObjectID>();
  id->item = item;
  id->SetUID(record.objID);
  obj->name = record.savedName;
  if (loadComponents) LoadComponents(*obj, record);
  return obj;
}

void ObjectRegistration::LoadTaggedObjects(const SaveableTaggedObjects* objs) {
  if (!objs) return;
  for (const SaveableTaggedObject& record : objs->objects) LoadTaggedObject(record, true, true);
}

void ObjectRegistration::LoadCocoons(const SaveableTaggedObjects* objs) {
  if (!objs) return;
  const auto DogIn = [](const SaveableTaggedObject& record) {
    return record.cocoon ? std::optional(record.cocoon->associatedDogID) : std::nullopt;
  };

  const auto dogs = Global<DogRegistration>();
  const auto IsOutside = [&](std::optional<uint64_t> dogID) {
    const SaveableDog* dog = dogs && dogID ? dogs->GetSaveableDogFromID(*dogID) : nullptr;
    // A known dog that is out of its cocoon needs none any more, so the cocoon's record is
    // skipped. A dog that the roster doesn't know is no reason to skip it.
    return dog && !dog->inCocoon;
  };

  // A cocoon may hang from another one, so all of them are there before any gets its state.
  bool allLoaded = true;
  std::vector<std::pair<const SaveableTaggedObject*, Ref<Object>>> loaded;
  for (const SaveableTaggedObject& record : objs->cocoons) {
    const std::optional<uint64_t> dogID = DogIn(record);
    if (dogID && IsIDTemporary(*dogID)) allLoaded = false;
    else if (!IsOutside(dogID)) loaded.push_back({&record, LoadTaggedObject(record, false, true)});
  }
  for (const auto& [record, cocoon] : loaded)
    if (cocoon) LoadComponents(*cocoon, *record);

  if (!dogs) return;
  for (const SaveableDog& dog : dogs->GetAllOwnedDogs()) {
    if (!dog.inWorld || !dog.inCocoon) continue;
    const bool hasCocoon =
        std::ranges::any_of(objs->cocoons, [&](const auto& record) { return DogIn(record) == dog.dogID; });
    // Once a cocoon was left out for its temporary id, a dog that GetDogFromID doesn't find is
    // unlinked without an error. Otherwise only a dog that no record names is unlinked, with an
    // error: dog 7, say, when the records name just 5 and 6.
    if (!allLoaded && !dogs->GetDogFromID(dog.dogID)) {
      dogs->RemoveUnlinkedCocoon(dog.dogID);
    } else if (!hasCocoon) {
      dogs->RemoveUnlinkedCocoon(dog.dogID);
      Log::Error("Dog: " + std::to_string(dog.dogID) +
                 " was saved as being inside of a cocoon but no associated cocoon was found. Moving to storage.");
    }
  }
}

void ObjectRegistration::PrepareForTravel() {
  // The loop runs over a copy, so marking a hole may change the lists.
  for (const Ref<Object>& hole : GetAllObjectsForTag(TagsEnum::HOLE))
    if (const auto component = hole->Get<Hole>()) component->MarkForTravel();
}
