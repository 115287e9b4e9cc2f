#pragma once
#include "engine/scene/Component.h"
#include "player/inventory/RoomCustomizationObject.h"

/// A packet of seeds that lies about.
class SeedPacket : public Component {
 public:
  const RoomCustomizationObject* containedPlant = nullptr;

  /// What grows from a packet of that kind; none for any other item.
  static const RoomCustomizationObject* PlantOf(const InventoryItem& packet, World& world);

  /// Puts it into the player's inventory.
  void CollectSeeds();

 private:
  Template worldMessageBlueprint{"interface/WorldMessage"};
  Color saleTextColor{0.62f, 0.93f, 0.55f, 1};
  Vector3 messageOffset{0, 1.5f, 0};
  std::string seedCollectSound = "egg_collect";
  FIELDS(containedPlant, worldMessageBlueprint, saleTextColor, messageOffset, seedCollectSound)
};
