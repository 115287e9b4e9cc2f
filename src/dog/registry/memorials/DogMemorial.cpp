#include "dog/registry/memorials/DogMemorial.h"

#include "core/objects/ObjectID.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/memorials/DogMemorialGUIController.h"
#include "engine/scene/World.h"
#include "home/DogHome.h"
#include "home/rooms/RoomBase.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/InventoryManager.h"
#include "player/placement/ObjectPlacementManager.h"
#include "presentation/terms/Terms.h"
#include "progression/ghosts/GhostManager.h"
#include "progression/goals/GoalsController.h"

COMPONENT(DogMemorial)

void DogMemorial::Created() {
  epitaph = TextOfTerm("GUI/GUI_MEMORIAL_DEFAULTEP");
}

void DogMemorial::Begin() {
  const auto ghosts = GlobalIfAny<GhostManager>();
  const auto placed = object->Get<PlacedObjectID>();
  if (!ghosts || !placed) return;
  memorialID = placed->GetUID();
  ghosts->RegisterNewMemorial(*memorialID);
}

void DogMemorial::Removed() {
  if (!memorialID || object->world.CurrentEnding() != Ending::None) return;
  if (const auto ghosts = GlobalIfAny<GhostManager>()) ghosts->UnregisterMemorial(*memorialID);
}

void DogMemorial::SetDogInfo(const DogCore& core) {
  Restore(core.dog);
}

// --- its record

void DogMemorial::Save(SaveablePlacedObject& record) const {
  record.stringList = {dog.dogName, epitaph};
  record.intList = {int(dog.dogAge), int(dog.dogDeathReason), int(dog.labelType)};
  record.geneA = dog.dogGene;
  record.thumbSetA = dog.thumbSet;
  record.profileA = dog.dogProfile;
  record.personalityA = dog.dogPersonality;
  record.floatList = {zoomOrtho, dogRot.x, dogRot.y, dogRot.z, dogRot.w};
}

/// The value with that number, or the first one for a number that has none.
template <class Enum>
static Enum KnownValue(int number) {
  return std::ranges::count(NamesOf<Enum>(), number, &NamedValue::value) ? Enum(number) : Enum();
}

/// Older records end after the age, or before the view.
void DogMemorial::Load(const SaveablePlacedObject& record) {
  const auto Number = [&](size_t index) { return index < record.intList.size() ? record.intList[index] : 0; };
  if (record.stringList.size() >= 2) epitaph = record.stringList[1];
  if (const std::vector<float>& view = record.floatList; view.size() >= 5) {
    zoomOrtho = view[0];
    dogRot = Quaternion{view[1], view[2], view[3], view[4]}.Normalized();
  }
  Restore({.dogName = record.stringList.empty() ? "" : record.stringList[0],
           .dogGene = record.geneA.value_or(SaveableDogGene{}),
           .dogAge = KnownValue<DogAge>(Number(0)),
           .thumbSet = record.thumbSetA,
           .dogProfile = record.profileA,
           .dogPersonality = record.personalityA,
           .dogDeathReason = KnownValue<DeathReason>(Number(1)),
           .labelType = KnownValue<DogLabelType>(Number(2))});
}

// --- giving the core back

void DogMemorial::OnRemovedFromRoom(bool) {
  if (std::exchange(moveCoreToInventory, false))
    Global<InventoryManager>()->playerInventory.AddDogCoreToInventory(dog, false);
}

void DogMemorial::RemoveCore(bool destroyCore) {
  if (!GlobalIfAny<DogHome>()) return Log::Error("No DogHome reference found.");
  BoundingBoxComponent& box = *object->Get<BoundingBoxComponent>();
  const Vector3 centre = box.GetBoxCenter();
  const Ref<RoomBase> room = box.GetCurrentRoom(false);
  const auto placed = room ? room->GetPlacedObjectInfoForObject(object, false) : nullptr;
  if (!placed) return Log::Error("No room found for memorial.");
  moveCoreToInventory = false;
  Make(removalParticles, centre);
  ObjectPlacementManager::RemoveObjectManually(placed, *room);
  if (!destroyCore) PutDownCore(centre);
}

void DogMemorial::PutDownCore(Vector3 place) const {
  if (const Ref<Object> core = Global<DogHome>()->TrySpawnItem(dogCoreObjectRef, place, std::nullopt, true))
    return core->Get<DogCore>()->Load(dog);
  Log::Warning("Not able to find a valid position to spawn in a dog core. Moving to inventory.");
  Global<InventoryManager>()->playerInventory.AddDogCoreToInventory(dog, false);
}

// --- what its ring offers

void DogMemorial::DisplayMemorialGUI() {
  object->world.Make(memorialGUIBlueprint)->Get<DogMemorialGUIController>()->SetInfo(this);
}

bool DogMemorial::CanSummonGhost() const {
  const auto ghosts = GlobalIfAny<GhostManager>();
  return ghosts && memorialID && GoalsController::GetStatusForID(GhostManager::ghostGoalID) == GoalStatus::CLAIMED &&
         !ghosts->IsGhostSpawnedForMemorial(*memorialID) && !ghosts->IsGhostSpawningForMemorial(*memorialID);
}

void DogMemorial::SummonGhost() {
  if (memorialID) Global<GhostManager>()->SpawnGhost(*memorialID);
}
