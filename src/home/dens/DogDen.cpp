#include "home/dens/DogDen.h"

#include "core/objects/ObjectID.h"
#include "core/space/BoundingBoxComponent.h"

COMPONENT(DogDen)
COMPONENT(DogDenInterior)

Ref<Object> DenInteriorManager::GetInteriorForDenID(uint64_t denUID) {
  const auto found = interiors.find(denUID);
  return found != interiors.end() && found->second ? found->second : nullptr;
}

Ref<Object> DenInteriorManager::GetInteriorForDen(Ref<Object> den) {
  return GetInteriorForDenID(den->Get<PlacedObjectID>()->GetUID());
}

std::optional<uint64_t> DenInteriorManager::GetUIDForDenBBCIsInsideOf(BoundingBoxComponent& box) {
  for (const auto& [denUID, interior] : interiors)
    if (const auto own = interior ? interior->Get<BoundingBoxComponent>() : nullptr; own && box.CheckBoxContained(own))
      return denUID;
  return std::nullopt;
}
