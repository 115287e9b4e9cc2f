/*
 * Looks the stored ids up in the ConstructionManager at each call, so no references are kept here.
 */
#include "home/developer/BuildObjectLinks.h"

#include "home/construction/ConstructionManager.h"

COMPONENT(BuildObjectLinks)

Ref<Object> BuildObjectLinks::GetParentObject() const {
  return parentObject ? Global<ConstructionManager>()->GetObjectForUID(*parentObject) : nullptr;
}

std::vector<Ref<Object>> BuildObjectLinks::GetChildObjects() const {
  std::vector<Ref<Object>> children;
  // Ids without an object are left out, so the result can be shorter than childObjects.
  for (const uint64_t uid : childObjects)
    if (const Ref<Object> child = Global<ConstructionManager>()->GetObjectForUID(uid)) children.push_back(child);
  return children;
}
