#include "dog/actions/digestion/GhostEatBehavior.h"

#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectUtil.h"

COMPONENT(GhostEatBehavior)

void GhostEatBehavior::DropEatenObject() {
  if (const Ref<Object> dropped = std::exchange(eatenObject, nullptr))
    ObjectConnectionsManager::OnConsumedObjectDroppedByGhost(&object->Root(), dropped);
}

std::optional<SerializableScenePiece> GhostEatBehavior::GetSaveableEatenObject(Ref<Object> eaten) const {
  if (eaten && eaten == eatenObject) return SerializableScenePiece(*eaten);
  Log::Error(
      "Attempting to save an eaten object (" + ObjectUtil::Describe(eaten) +
      ") that it doesn't look like we actually ate. Our actual eaten object is: " + ObjectUtil::Describe(eatenObject));
  return std::nullopt;
}
