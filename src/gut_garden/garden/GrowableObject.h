#pragma once
#include "player/inventory/InventoryItem.h"

/// A kind of crop for garden plots: a data file in "Items/GrowableObject/Food".
struct GrowableObject {
  float growTime = 0;                          // seconds until the harvest
  const InventoryItem* finalObject = nullptr;  // what is harvested
  bool startUnlocked = false;                  // only these are offered
  FIELDS(growTime, finalObject, startUnlocked)
};
