// How heavy things are in which room.
#include "engine/base/Log.h"
#include "home/ConstructionManager.h"
#include "home/RoomBase.h"

void RoomBase::RemoveGravMod(uint64_t placedObjectUID) {
  if (gravMods.erase(placedObjectUID) == 0) Log::Error("Attempting to remove a gravity mod that hasn't been added.");
}

float RoomBase::GetGravMod() const {
  float sum = 0;
  for (const auto& [uid, mod] : gravMods) sum += mod;
  return gravMods.empty() ? 1 : sum / float(gravMods.size());
}

bool ConstructionManager::AnyGravModsActive() {
  const uint64_t frame = object->world.clock.frameNumber;
  if (std::exchange(lastGravboostCheckUpdateTime, frame) != frame)
    gravboostCheckCachedVal = std::ranges::any_of(
        rooms, [](const Ref<Object>& room) { return room && room->Get<RoomBase>()->IsGravModActive(); });
  return gravboostCheckCachedVal;
}
