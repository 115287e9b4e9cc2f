/*
 * Runs a hole through its stages and looks after what is buried in it. Burying turns an object
 * into a record and removes the object; digging up, or the removal of the hole, loads the record
 * back into the world. Seed packets take another way: they are never held, but replace the hole
 * with a plant. The stage decides what is seen and allowed, while containedObject decides what can
 * come out, so both have to be changed together.
 */
#include "home/dens/Hole.h"

#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "engine/physics/Body.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "gut_garden/garden/SeedPacket.h"
#include "gut_garden/garden/screens/SeedPlantingGUIController.h"
#include "home/DogHome.h"
#include "home/rooms/RoomBase.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/InventoryManager.h"
#include "player/placement/ObjectPlacementManager.h"
#include "progression/goals/GoalsController.h"
#include "progression/goals/ResearchManager.h"

COMPONENT(Hole)

void Hole::SetStage(HoleStage newStage) {
  currentStage = newStage;
  // Indexed by the value of HoleStage, so the order here must stay that of the enum.
  const Ref<Object> looks[] = {holeInvisible, holeEmpty, holeFilled};
  for (int stage = 0; stage < 3; ++stage)
    if (looks[stage]) looks[stage]->Activate(HoleStage(stage) == newStage);
  if (!looks[int(newStage)]) Log::Error("No object listed for den stage: " + NameOf(newStage));
  // Another object is showing now, so the box is measured again; Room and Centre both rely on it.
  object->Get<BoundingBoxComponent>()->ForceUpdateBoundingBox();
}

Ref<RoomBase> Hole::Room() const {
  return object->Get<BoundingBoxComponent>()->GetCurrentRoom(false);
}

Vector3 Hole::Centre() const {
  return object->Get<BoundingBoxComponent>()->GetBoxCenter();
}

// --- what comes out of a new one

void Hole::CreateClumps() {
  Random& dice = object->world.random;
  // Rolled once for the whole hole, and only the first throw can be the find. With the defaults, 1
  // to 4 things come up, and the first is a find in 60 of 100 holes.
  const bool hasFind = dice.Chance(objectSpawnChance);
  const int count = dice.Whole(clumpMin, clumpMax);
  for (int i = 0; i < count; ++i) {
    const InventoryItem* find = i == 0 && hasFind ? DrawFind() : nullptr;
    // A draw that yields nothing is replaced by dirt, so the count stays as rolled.
    Throw(find ? *find : *dirtClump);
  }
}

const InventoryItem* Hole::DrawFind() const {
  Random& dice = object->world.random;
  const auto research = GlobalIfAny<ResearchManager>();
  if (research && research->DoesUnlockedResearchExist() && dice.Chance(researchChance)) return capsule;

  const Ref<RoomBase> room = Room();
  if (!room) Log::Error("Invalid room UID for hole.");
  const RoomCustomizationObject* carpet = room ? room->GetCurrentCarpet() : nullptr;
  const ItemType type = !dice.Chance(seedChance)        ? ItemType::TOY
                        : dice.Chance(denUpgradeChance) ? ItemType::DEN_UPGRADE
                                                        : ItemType::SEED_PACKET;
  // The carpet of the room picks the item set. Without a room or a carpet the draw still takes
  // place, with ItemSet::NONE.
  return Global<InventoryManager>()->GetRandomItemOfType(type, carpet ? carpet->associatedItemSet : ItemSet::NONE);
}

void Hole::Throw(const InventoryItem& item) {
  const Ref<Object> thrown = Global<DogHome>()->TrySpawnItem(&item, object->Position(), std::nullopt, true);
  if (!thrown) return;
  Random& dice = object->world.random;
  // Compared by address, so finds keep their size. With the defaults, a clump gets 0.7 to 1.25
  // times its own scale.
  if (&item == dirtClump)
    thrown->SetLocalScale(thrown->LocalPose().scale *
                          (1 + dice.Between(dirtScaleMultRangeLow, dirtScaleMultRangeHigh)));
  if (const Ref<Body> body = thrown->GetBelow<Body>()) {
    body->AddForce({0, clumpForce, 0}, Axes::Own);
    // A torque for it would be so large that the floor's friction shot it through the room.
    const Vector3 spin{dice.Between(0, 360), dice.Between(0, 360), dice.Between(0, 360)};
    // Only the direction of the random vector is used; the speed is the body's own limit.
    body->SetAngularVelocity(spin.Normalized() * body->maxSpin);
  }
  object->world.Get<Sound>().PlayAt(dirtCreateSound, thrown->Position());
}

// --- burying

void Hole::BuryObject(Ref<Object> obj) {
  if (IsFilled()) return;
  if (containedObject) return Log::Error("Attempting to bury an object in a hole that already has a contained object.");
  const Ref<ObjectID> id = obj->Get<ObjectID>();
  const InventoryItem* seed = id && obj->tag == Tags::SEED_PACKET ? id->item : nullptr;
  const auto record = ObjectRegistration::registryRef->GetSaveableTaggedObjectForObject(obj, false);
  // Turned away before anything has been reported, played or removed, so the object is left
  // untouched.
  if (!seed && (!record || record->itemPath.empty())) return;

  // Seed packets count here too, and once more as PLANT_SEED when the plant is placed.
  GoalsController::ReportGoalEvent(GoalCondition::BURY_OBJECT, 1);
  object->world.Get<Sound>().PlayAt(buryObjectSound, object->Position());
  Make(objectBuriedParticles, Centre());
  if (const auto registration = obj->Get<RegisterTaggedObject>()) {
    registration->SetSafeDestroy(false);
    registration->spawnOnDestroy = nullptr;  // that is in the record
  }
  obj->Remove();
  // Leaves before containedObject is set, so the hole has nothing to release when the plant
  // replaces it.
  if (seed) return PlantSeed(*seed);
  containedObject = std::make_shared<SaveableTaggedObjectNoDepth>(*record);
  SetStage(HoleStage::FILLED);
}

void Hole::DigUp() {
  if (IsEmpty()) return;
  object->world.Get<Sound>().PlayAt(digUpObjectSound, object->Position());
  SetStage(HoleStage::EMPTY);
  ReleaseContainedObject(false);
}

void Hole::ReleaseContainedObject(bool destroyAfter) {
  // Emptied before loading, so a record comes out once at most: after DigUp, the later removal of
  // the hole finds nothing.
  const auto record = std::exchange(containedObject, nullptr);
  const Ref<Object> released =
      record ? ObjectRegistration::registryRef->LoadTaggedObject({*record, std::nullopt}, true, false) : nullptr;
  if (!released) return;
  // The object is loaded even if it is to go at once; it is then neither moved nor given
  // particles.
  if (destroyAfter) return released->Remove();
  released->SetPosition(object->Position());
  const Ref<BoundingBoxComponent> box = released->GetOrAdd<BoundingBoxComponent>();
  // Starts from the hole's position, set just above, and needs a box, which is added if the object
  // has none.
  box->MoveToGoodLocation();
  Make(objectDugUpParticles, Centre());
}

// --- its end

void Hole::FillIn() {
  // The contents are not touched here. They come out in Removed, once the hole is taken from its
  // room.
  const Ref<RoomBase> room = Room();
  if (!room) return Log::Error("No room found for hole.");
  ObjectPlacementManager::RemoveObjectManually(room->GetPlacedObjectInfoForObject(object, false), *room);
}

void Hole::OpenSeedGUI() {
  SeedPlantingGUIController::Open(this);
}

void Hole::PlantSeed(const InventoryItem& seedRef) {
  const Ref<RoomBase> room = Room();
  if (!room) return Log::Error("Something went wrong! This hole somehow isn't inside of a room.");
  const RoomCustomizationObject* plant = SeedPacket::PlantOf(seedRef, object->world);
  if (!plant) return;
  const bool isFurniture = seedRef.placeableObjectOverride;
  const GridKind kind = isFurniture ? GridKind::Placement : GridKind::Plants;
  // Worked out while the hole still stands, since Centre asks its box. FillIn then has to come
  // before the placing, as the plant goes where the hole was.
  const Cell cell = ObjectPlacementManager::GetGridProperties(*room, kind).GetAnchorForMiddle(Centre(), *plant);
  FillIn();
  if (isFurniture) ObjectPlacementManager::PlaceObjectManually(*room, *plant, cell, 0, true);
  else ObjectPlacementManager::PlacePlant(*room, *plant, cell);
  GoalsController::ReportGoalEvent(GoalCondition::PLANT_SEED, 1);
}

void Hole::OnRemovedFromRoom(bool fromRoomDestruction) {
  // When the whole room goes, the contents go with it. This also clears the record, so a later
  // Removed has nothing left to drop.
  if (fromRoomDestruction) ReleaseContainedObject(true);
}

void Hole::Removed() {
  // Contents are dropped only if the hole alone goes. At the end of the world or on travel they
  // stay in the record.
  if (object->world.CurrentEnding() == Ending::None && !markedForDestroyFromTravel) ReleaseContainedObject(false);
}

// --- saved games

void Hole::Save(SaveablePlacedObject& record) const {
  // Must be the first number pushed, because Load reads the stage from intList[0].
  record.intList.push_back(int(currentStage));
  if (containedObject) record.taggedObjectA = *containedObject;
}

void Hole::Load(const SaveablePlacedObject& record) {
  containedObject =
      record.taggedObjectA ? std::make_shared<SaveableTaggedObjectNoDepth>(*record.taggedObjectA) : nullptr;
  // A record without numbers is judged by its contents: an empty list with a tagged object gives
  // FILLED. A stored stage other than FILLED comes back as EMPTY, even INVISIBLE.
  const bool wasFilled = record.intList.empty() ? bool(containedObject) : record.intList[0] == int(HoleStage::FILLED);
  SetStage(wasFilled ? HoleStage::FILLED : HoleStage::EMPTY);
}
