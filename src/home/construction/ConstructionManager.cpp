#include "home/construction/ConstructionManager.h"

#include "core/registry/ObjectRegistration.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/rooms/RoomBase.h"

COMPONENT(BuildObjectInfo)
COMPONENT(ConstructionManager)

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

bool ConstructionManager::AnyGravModsActive() {
  const uint64_t frame = object->world.clock.frameNumber;
  if (std::exchange(lastGravboostCheckUpdateTime, frame) != frame)
    gravboostCheckCachedVal = std::ranges::any_of(
        rooms, [](const Ref<Object>& room) { return room && room->Get<RoomBase>()->IsGravModActive(); });
  return gravboostCheckCachedVal;
}
