#pragma once
#include "engine/scene/Object.h"

struct InventoryItem;
struct SaveablePoopController;

/// Turns eating into pooping. Bites fill a meter; some seconds after it is full the dog needs to go, and the longer it
/// waits, the more pressing that gets. It sits on the dog's root.
class DogPoopController : public Component {
 public:
  void OnBiteTaken();
  void StartPoopRoutine();
  bool IsInPoopRoutine() const { return bool(poopCountdownRoutine); }

  bool NeedsToPoop() const { return needsPoop; }
  bool NeedsToPoopImmediately() const { return needsPoop && poopMeter >= poopMeterEmergency; }
  void SetNeedsToPoop(bool needs) { needsPoop = needs; }
  float GetPoopMeter() const { return poopMeter; }
  void SetPoopMeter(float value) { poopMeter = value; }

  /// Right here, and to its own surprise.
  void Poop();

  SaveablePoopController Save() const;
  void Load(const SaveablePoopController& record);

  void EachFrame() override;

 private:
  Routine PoopCountdownRoutine();

  const InventoryItem* poop = nullptr;
  float poopMeterMax = 10, poopMeterEmergency = 15;                   // bites
  float poopMeterAutoIncrement = 0.16f;                               // a second, while it needs to
  float poopTimerMin = 5, poopTimerMax = 30;                          // seconds
  float poopSizeVariationLow = 0.85f, poopSizeVariationHigh = 1.15f;  // of the dog's scale
  std::string dogPoopSound = "dog_poop";
  FIELDS(poop, poopMeterMax, poopMeterEmergency, poopMeterAutoIncrement, poopTimerMin, poopTimerMax,
         poopSizeVariationLow, poopSizeVariationHigh, dogPoopSound, poopMeter)

  float poopMeter = 0;
  bool needsPoop = false;
  Running poopCountdownRoutine;
};
