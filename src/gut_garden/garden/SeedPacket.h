#pragma once
#include "engine/scene/Component.h"
#include "player/inventory/RoomCustomizationObject.h"

// Stand-in: it cannot be collected yet.
class SeedPacket : public Component {
 public:
  const RoomCustomizationObject* containedPlant = nullptr;
  FIELDS(containedPlant)

  /// What grows from a packet of that kind; none for any other item.
  static const RoomCustomizationObject* PlantOf(const InventoryItem& packet, World& world);

  void CollectSeeds() {}
};
