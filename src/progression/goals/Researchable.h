#pragma once
#include "player/inventory/RoomCustomizationObject.h"

/// What makes a room object available to the player: a data file in "Researchables".
struct Researchable {
  bool startUnlocked = false;
  bool canBeUnlockedThroughCheats = true;
  const InventoryItem* inventoryItemUnlock = nullptr;  // can be shown as a gift, but is no research
  const RoomCustomizationObject* roomCustomizationObjectUnlock = nullptr;
  FIELDS(startUnlocked, canBeUnlockedThroughCheats, inventoryItemUnlock, roomCustomizationObjectUnlock)
};
