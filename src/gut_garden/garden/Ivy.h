#pragma once
#include "engine/scene/Object.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/InventoryItem.h"

/// One piece of ivy. Soon after it has taken root it puts out one more piece along its x axis, and that does the same,
/// so that ivy creeps on until something is in its way.
class Ivy : public Component {
 public:
  void OnSeedPlanted();

  /// Only whether it has taken root: if a loaded piece spread again, ivy would double with each load.
  SaveablePlant Save() const { return {.currentPlantStage = planted ? PlantStage::FINAL : PlantStage::SEED}; }
  void Load(const SaveablePlant& record);

  void Created() override { ShowPlanted(false); }

 private:
  void ShowPlanted(bool isPlanted);
  void Spread();
  /// The whole way or, if that is blocked, a half, a quarter ...; nothing when there is no room at all.
  std::optional<Vector3> FindFreeWay(Vector3 start, Vector3 way) const;

  Ref<Object> seed;      // with a ball collider
  Ref<Object> stage_01;  // with a box collider
  const InventoryItem* ivyRef = nullptr;
  int spreadTryCount = 4;
  float spreadTimer = 0.1f;  // seconds
  float spreadJiggle = 25;   // degrees to either side
  FIELDS(seed, stage_01, ivyRef, spreadTryCount, spreadTimer, spreadJiggle)

  bool planted = false;
};
