#include "home/DogHome.h"

#include "core/cheats/CheatEngine.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenManager.h"
#include "home/rooms/RoomBase.h"
#include "persistence/records/WorldRecords.h"
#include "player/controls/MobileCtr.h"
#include "player/hud/GUIManagerPens.h"
#include "player/inventory/InventoryItem.h"

COMPONENT(DogHome)

static std::vector<Ref<Object>> Rooms() {
  const auto construction = GlobalIfAny<ConstructionManager>();
  return construction ? construction->GetAllRooms() : std::vector<Ref<Object>>();
}

static Ref<Object> RoomOf(uint64_t uid) {
  const auto construction = GlobalIfAny<ConstructionManager>();
  return construction ? construction->GetObjectForUID(uid) : nullptr;
}

// --- saved games

SaveableDogHome DogHome::GetSavedDogHome() const {
  SaveableDogHome saved{.freshHome = false, .allowedPens = allowedPens};
  const auto construction = Global<ConstructionManager>();
  construction->SaveBuildObjects(saved);
  construction->SaveCameraFocus(saved);
  return saved;
}

void DogHome::LoadDogHome(const SaveableDogHome* savedHome) {
  const auto construction = Global<ConstructionManager>();
  construction->LoadBuildObjects(savedHome);
  allowedPens = savedHome ? std::clamp(savedHome->allowedPens, 1, ConstructionGrid::cellCount) : 1;
  construction->LoadCameraFocus(savedHome ? savedHome->lastFocusedRoomUID : 0);
}

// --- building

bool DogHome::IsInBuildMode() const {
  const auto construction = GlobalIfAny<ConstructionManager>();
  return construction && !construction->IsInStandardMode();
}

void DogHome::RequestModeToggle() {
  const auto GUI = GlobalIfAny<GUIManagerPens>();
  if (GUI && (!GUI->GetGUIInteractiveStatus() || !GUI->CanEnterBuildMode())) return;
  if (IsInBuildMode()) RequestExitBuildMode();
  else RequestEnterBuildMode();
}

void DogHome::RequestEnterBuildMode(bool playSounds) {
  if (const auto GUI = GlobalIfAny<GUIManagerPens>()) GUI->CloseInventoryPanel();
  Global<ConstructionManager>()->SetConstructionMode(ConstructionManager::CurrentMode::CONSTRUCTION, std::nullopt,
                                                     playSounds, playSounds);
}

void DogHome::RequestExitBuildMode() {
  if (!IsInBuildMode()) Log::Info("Attempting to exit build mdoe but we're not in build mode.");
  Global<ConstructionManager>()->SetConstructionMode(ConstructionManager::CurrentMode::STANDARD);
}

void DogHome::EachFrame() {
  const Ref<MobileCtr> flags = MobileCtr::Instance();
  if (!flags || !flags->BuildModeToggle) return;
  if (const auto GUI = GlobalIfAny<GUIManagerPens>(); GUI && GUI->ModeButtonsUsable()) RequestModeToggle();
}

// --- rooms

Ref<Object> DogHome::GetTargetRoom() const {
  const auto construction = GlobalIfAny<ConstructionManager>();
  if (construction && construction->GetLastFocusedRoom()) return construction->GetLastFocusedRoom();
  const auto rooms = Rooms();
  return rooms.empty() ? nullptr : rooms[0];
}

Vector3 DogHome::GetPosForRoom(std::optional<uint64_t> roomUID, Ref<Object> room) const {
  if (!room) room = RoomOf(roomUID.value_or(0));
  return room ? room->Position() : Vector3();
}

Ref<RoomBase> DogHome::GetRoomForUID(uint64_t uid) const {
  const Ref<Object> room = RoomOf(uid);
  return room ? room->Get<RoomBase>() : nullptr;
}

Ref<BoundingBoxComponent> DogHome::GetBBCForRoomUID(uint64_t roomUID) const {
  const Ref<Object> room = RoomOf(roomUID);
  return room ? room->Get<BoundingBoxComponent>() : nullptr;
}

bool DogHome::AnyGravModsActive() const {
  const auto construction = GlobalIfAny<ConstructionManager>();
  return construction && construction->AnyGravModsActive();
}

float DogHome::GetGravModForRoomUID(std::optional<uint64_t> roomUID) const {
  const Ref<RoomBase> room = roomUID ? GetRoomForUID(*roomUID) : nullptr;
  return room ? room->GetGravMod() : 1;
}

std::optional<uint64_t> DogHome::GetRoomUIDForBoundingBox(BoundingBoxComponent& box, bool requireInRoom,
                                                          bool requireIntersectInstead) const {
  std::optional<uint64_t> nearest;
  float least = INFINITY;
  for (const Ref<Object>& room : Rooms()) {
    const auto own = room->Get<BoundingBoxComponent>();
    if (!own) continue;
    const uint64_t uid = room->Get<BuildObjectInfo>()->GetUID();
    if (requireIntersectInstead ? box.CheckBoxIntersect(own) : box.CheckBoxContained(own)) return uid;
    const float distance = (own->GetBoxCenter() - box.GetBoxCenter()).Length();
    if (distance < least) {
      least = distance;
      nearest = uid;
    }
  }
  return requireInRoom || requireIntersectInstead ? std::nullopt : nearest;
}

std::optional<uint64_t> DogHome::GetRoomUIDForDog(Ref<Object> dog) const {
  Ref<Object> seen = dog;
  for (const uint64_t denUID : DogDenManager::GetAllDens())  // who finishes one is hidden far away
    if (const Ref<DogDen> den = DogDenManager::GetDen(denUID); den && den->IsBeingFinishedBy(dog)) seen = den->object;
  const Ref<BoundingBoxComponent> box = seen ? seen->Get<BoundingBoxComponent>() : nullptr;
  return box ? box->GetRoomUID(false) : std::nullopt;
}

// --- new things

int DogHome::GetRemainingAllowedDogs() const {
  const auto dogs = Global<DogRegistration>();
  return std::max(dogs->maxDogs - dogs->GetDogCount(), 0);
}

void DogHome::TrySpawnDog() {
  const auto dogs = Global<DogRegistration>();
  const Ref<Object> room = GetTargetRoom();
  const Ref<CheatEngine> settings = CheatEngine::cheatRef;
  const bool wantsOtherGenes = settings && (settings->randomDogGenes || settings->manualDogGenetics);
  if (dogs && room) dogs->RequestNewDog({.pos = GetRoomCenter(room), .useBaseGeneWithoutMutation = !wantsOtherGenes});
}

Ref<Object> DogHome::TrySpawnItem(const InventoryItem* item, Vector3 placementPos, std::optional<uint64_t> expectedRoom,
                                  bool moveToGoodLocation, std::optional<Vector3> customScale,
                                  std::optional<Quaternion> customRotation,
                                  const std::vector<Ref<Object>>& toIgnoreDuringPlacement) {
  const Ref<Object> spawned = item ? object->world.Make(item->itemBlueprint, placementPos) : nullptr;
  if (!spawned) return nullptr;
  spawned->SetRotation(customRotation.value_or(Quaternion()));
  if (customScale) spawned->SetLocalScale(*customScale);
  const Ref<BoundingBoxComponent> box = spawned->GetOrAdd<BoundingBoxComponent>();
  if (moveToGoodLocation && !box->MoveToGoodLocation(expectedRoom, toIgnoreDuringPlacement))
    Log::Warning("No valid placement position for spawned object: " + item->itemName);
  spawned->name = item->itemName;
  ObjectRegistration::registryRef->AssignID(spawned, item, false);
  return spawned;
}
