#include "home/ConstructionManager.h"

#include "core/ObjectRegistration.h"
#include "home/BuildObjectInfo.h"
#include "home/RoomBase.h"

COMPONENT(BuildObjectInfo)
COMPONENT(ConstructionManager)
COMPONENT(RoomBase)

void RoomBase::Begin() {
  const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
  const auto construction =
      registry ? registry->GetGlobalComponent<ConstructionManager>(GlobalObject::CONSTRUCTION_MANAGER, true) : nullptr;
  if (construction) construction->AddRoom(object);
}

void ConstructionManager::AddRoom(Ref<Object> room) {
  if (!std::ranges::count(rooms, room)) rooms.push_back(room);
}

std::vector<Ref<Object>> ConstructionManager::GetAllRooms() const {
  std::vector<Ref<Object>> all = rooms;
  std::erase_if(all, [](const Ref<Object>& room) { return !room; });
  return all;
}

Ref<Object> ConstructionManager::GetObjectForUID(uint64_t uid) const {
  for (const auto* list : {&rooms, &pipes})
    for (const Ref<Object>& built : *list)
      if (built && built->Get<BuildObjectInfo>()->UID == uid) return built;
  return nullptr;
}
