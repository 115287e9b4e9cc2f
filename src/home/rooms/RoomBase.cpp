#include "home/rooms/RoomBase.h"

#include "home/construction/ConstructionManager.h"

COMPONENT(RoomBase)

void RoomBase::Begin() {
  const auto construction = GlobalIfAny<ConstructionManager>();
  if (construction) construction->AddRoom(object);
}

void RoomBase::RemoveGravMod(uint64_t placedObjectUID) {
  if (gravMods.erase(placedObjectUID) == 0) Log::Error("Attempting to remove a gravity mod that hasn't been added.");
}

float RoomBase::GetGravMod() const {
  float sum = 0;
  for (const auto& [uid, mod] : gravMods) sum += mod;
  return gravMods.empty() ? 1 : sum / float(gravMods.size());
}
