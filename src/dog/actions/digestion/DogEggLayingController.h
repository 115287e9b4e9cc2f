#pragma once
#include "engine/base/Curve.h"
#include "engine/scene/Object.h"

struct InventoryItem;

/// Lets a grown dog lay the one egg of its life, and capsules as long as it is happy. A gut full of the wrong flora
/// turns either into a whole run of duds. It sits on the dog's root.
class DogEggLayingController : public Component {
 public:
  /// The callback comes when all are laid. A second request takes the place of the first.
  void LayEggs(Callback newCallback, bool layCapsuleInstead);
  /// Without the callback.
  void StopEggsRoutine();
  void SetEggLaidCallback(Callback callback) { currentEggLaidCallback = std::move(callback); }

  bool ReadyToLayEggs() const;
  bool CanLayCapsule() const;
  bool CanLayEggs() const { return canStillLayEggs && IsGrown(); }
  bool CanDogStillLayEggs() const { return canStillLayEggs; }
  void SetCanLayEggs(bool can) { canStillLayEggs = can; }

  /// The dog is ready at once for a run of one dud more than that.
  void SetEggOverride(int length);
  void SetNextEggUnbreakable() { makeNextEggUnbreakable = true; }

  float GetCurrentEggTimerValue() const { return eggTimer; }
  float GetCurrentCapsuleTimerValue() const { return capsuleTimer; }
  void SetCurrentEggTimer(float seconds) { eggTimer = std::clamp(seconds, 0.f, timeToLayEgg); }
  void SetCurrentCapsuleTimer(float seconds) { capsuleTimer = std::clamp(seconds, 0.f, timeToLayCapsule); }

  void EachFrame() override;

 private:
  Routine EggLayingRoutine(bool layCapsuleInstead);
  void DecideOnDuds();
  void Lay(const InventoryItem* item);
  bool IsGrown() const;

  const InventoryItem *egg = nullptr, *dudEgg = nullptr, *capsule = nullptr;
  float timeToLayEgg = 300, timeToLayCapsule = 180;  // seconds
  float unhappyEggRateMultiplier = 0.5f;
  float capsuleChance = 0.5f;  // that a full clock yields one; otherwise it starts over
  float multipleEggsChance = 0.01f;
  Curve dudChanceCurve;  // by the number of spoiling flora in the gut
  int dudEggAssuredScaphCount = 15, dudEggRangeLow = 2, dudEggRangeHigh = 15;
  float eggStress = -0.02f;  // of each dud
  std::string eggLayingSound = "egg_lay";
  FIELDS(egg, dudEgg, capsule, timeToLayEgg, timeToLayCapsule, unhappyEggRateMultiplier, capsuleChance,
         multipleEggsChance, dudChanceCurve, dudEggAssuredScaphCount, dudEggRangeLow, dudEggRangeHigh, eggStress,
         eggLayingSound, eggTimer, capsuleTimer)

  float eggTimer = 0, capsuleTimer = 0;
  bool canStillLayEggs = true, makeNextEggUnbreakable = false;
  int eggsOverride = 0;  // what is left of a run
  Running eggsRoutine;
  Callback currentEggLaidCallback;
};
