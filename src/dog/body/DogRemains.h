#pragma once
#include "dog/body/LegController.h"

struct GutFloraResource;
struct InventoryItem;

/// What a dead dog's head or tail becomes: food for others, blown away from the body.
struct DogRemains {
  const InventoryItem* item = nullptr;  // whose food values it takes
  DeathBlast blast;
  std::vector<const GutFloraResource*> additionalFlora, additionalFloraBoosted;

  /// Tears a part off the joint that it hangs on and makes it an object of its own. Without an item it is no food.
  Ref<Object> TearOff(const std::string& name, Object& part, Ref<Joint> joint) const;
};
