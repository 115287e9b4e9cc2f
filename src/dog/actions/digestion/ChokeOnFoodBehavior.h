#pragma once
#include "dog/actions/digestion/HeavingAct.h"

struct InventoryItem;

/// A bite went down the wrong way, and comes back as a second helping.
class ChokeOnFoodBehavior : public HeavingAct {
 public:
  /// Complete when it is out.
  void RequestChoke(Callback callback = {});
  void RequestStopChoking() { Stop(); }

 private:
  Routine ChokeRoutine();

  const InventoryItem* hockedUpFoodObject = nullptr;
  float purgeModifier = 0.25f;
  FIELDS_AND(HeavingAct, hockedUpFoodObject, purgeModifier)
};
