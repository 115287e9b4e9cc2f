#include "home/ConstructionManager.h"

#include "home/BuildObjectInfo.h"
#include "home/RoomBase.h"

COMPONENT(BuildObjectInfo)
COMPONENT(ConstructionManager)
COMPONENT(RoomBase)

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
