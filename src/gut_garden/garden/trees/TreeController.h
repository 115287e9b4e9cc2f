#pragma once
#include "gut_garden/garden/PlantController.h"
#include "player/inventory/InventoryItem.h"

class Joint;

/// On a branch of a fruit tree, beside its body.
class Branch : public Component {
 public:
  Ref<Object> foliage;  // with a collider
  FIELDS(foliage)

  float wantedFoliageScale = 1;
};

/// The fruit tree. It goes on growing in its final stage: a branch into the next slot up the trunk, or else the trunk
/// itself, and the foliage. Each step is tried, and taken back if the tree would touch anything but dogs.
///
/// Branches are not saved. After a load they come back one by one.
class TreeController : public PlantController {
 public:
  const std::vector<Ref<Branch>>& Branches() const { return branchList; }
  size_t FruitCount() const { return currentFruit.size(); }

  /// It may lose a fruit, too.
  void OnAttackedByDog() override;

 private:
  void FinalStageConfirmation(bool fromLoad) override;
  void FinalGrow() override;
  void OnBreak() override;

  float GetTreeHeight() const { return finalPlantBoxHolder->LocalPose().scale.y; }
  void TryGrow();
  void TryGrowBranch();
  void TryScaleBranches();
  bool TrySwell(Branch& branch);
  bool IsInTheWay(Object& branch) const;
  void UpdateBranchCollisions(Object& other, bool ignore);

  void TickFruit();
  void TrySpawnFruit();
  void DropFruit(size_t index);

  std::vector<Template> branchBlueprints;  // the last of several is a spare, and never used
  Ref<Object> branchHolder;                // at the lowest slot; it is not stretched with the trunk
  Ref<Object> crown;                       // rides on top of the trunk
  float branchDist = 2;                    // metres between slots
  float branchRotDiff = 45;                // and degrees
  int initialBranchNum = 4;
  float branchesPerMeter = 4;  // despite its name: the trunk grows to that many metres for each branch
  float foliageGrowthAmount = 0.02f;
  Vector3 startingBranchScale{1, 1, 1};
  int maxBranchGrowth = 20;  // steps of foliage for each metre of the trunk
  float randomNoBranchChance = 0.1f;
  const InventoryItem* fruitItem = nullptr;
  float fruitSpawnTimer = 30;  // seconds between attempts
  float fruitChance = 0.5f, fallChance = 0.25f;
  float stalkStrength = 150;  // N
  FIELDS_AND(PlantController, branchBlueprints, branchHolder, crown, branchDist, branchRotDiff, initialBranchNum,
             branchesPerMeter, foliageGrowthAmount, startingBranchScale, maxBranchGrowth, randomNoBranchChance,
             fruitItem, fruitSpawnTimer, fruitChance, fallChance, stalkStrength)

  struct Fruit {
    Ref<Object> object;
    Ref<Joint> stalk;
  };
  std::vector<Fruit> currentFruit;
  std::vector<Ref<Branch>> branchList;  // the lowest first
  int branchCount = 0;                  // slots used, empty ones too
  int currentBranchGrowth = 0;
  float currentFruitTimer = 0;
};
