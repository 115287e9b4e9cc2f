#pragma once
#include "engine/scene/Object.h"
#include "player/inventory/RoomCustomizationObject.h"

/// One stage in the life of ground cover.
struct GrowStage {
  Ref<Object> objectRef;   // its model
  Ref<Object> triggerRef;  // with a SquishReporter; there may be none
  float minutesInStage = 1;
  float percentageGrowJiggle = 0.2f;  // share by which that time varies

  std::vector<const RoomCustomizationObject*> spreaderObjects;  // what it seeds around itself
  float spreadTimerLow = 1, spreadTimerHigh = 5;                // seconds between attempts
  float spreadDistanceLow = 0.35f, spreadDistanceHigh = 1;
  // Keep attempts times chance below 1, or one seed fills the room.
  float spreadChance = 0.5f;
  int maxSpreadAttempts = 5;  // in the plant's whole life

  bool cycleBack = false;    // it is followed by an earlier stage,
  int cycleBackCounter = 0;  // that many steps back
  int stageIncrementLow = 1, stageIncrementHigh = 1;
  bool isFinalStage = false;

  FIELDS(objectRef, triggerRef, minutesInStage, percentageGrowJiggle, spreaderObjects, spreadTimerLow, spreadTimerHigh,
         spreadDistanceLow, spreadDistanceHigh, spreadChance, maxSpreadAttempts, cycleBack, cycleBackCounter,
         stageIncrementLow, stageIncrementHigh, isFinalStage)
};
