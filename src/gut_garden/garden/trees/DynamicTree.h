#pragma once
#include "engine/scene/Template.h"
#include "gut_garden/garden/trees/TreeLimb.h"
#include "home/rooms/SavedWhenPlaced.h"

class LeafSpawner;
class TreeBranch;

/// A tree on a room's floor grid that thickens, rises and bends into a shape of its own, bone by bone.
class DynamicTree : public Component, public SavedWhenPlaced {
 public:
  /// By so many seconds of its own time.
  void Grow(float deltaTime);
  bool IsDoneGrowing() const { return doneGrowing; }

  void Save(SaveablePlacedObject& record) const override;
  void Load(const SaveablePlacedObject& record) override;

  void Created() override;
  void EachFrame() override;

 private:
  Ref<TreeBranch> CreateBranch(size_t boneIndex);
  Ref<LeafSpawner> CreateFoliage(Ref<Object> anchor, float maximumScale);
  void AdjustColliders();

  TreeLimb trunk;
  Ref<Object> trunkScaler;       // holds the bones
  Ref<Object> foliageTransform;  // at the top
  Ref<Object> grownLook;         // shows in the player's hand, until it is planted
  Template branchBlueprint, foliageBlueprint;
  // For each bone but the top one: the size of a branch there, and of that branch's leaves.
  std::vector<float> boneScaleMod, foliageScaleMod;
  float trunkFoliageScaleMod = 1;
  float branchChance = 0.95f;
  float branchTurn = 137.5f;  // degrees round the trunk from one bone's branch to the next
  float treeTrunkExtensionMin = 0, treeTrunkExtensionMax = 1.5f;  // metres by which a bone rises
  float treeBranchExtensionMin = 0, treeBranchExtensionMax = 0.75f;
  float treeTrunkRotationMax = 10, treeBranchRotationMax = 35;  // degrees about each axis
  Vector3 startingTrunkScale{0.1f, 0.1f, 0.1f}, maximumTrunkScale{1.1f, 1.1f, 1.1f};
  float defaultGrowTimeMultiplier = 1;
  float rotSpeed = 0.0075f, scaleSpeed = 0.00025f, positionSpeed = 0.00025f, foliageScaleSpeed = 0.00025f;
  FIELDS(trunk, trunkScaler, foliageTransform, grownLook, branchBlueprint, foliageBlueprint, boneScaleMod,
         foliageScaleMod, trunkFoliageScaleMod, branchChance, branchTurn, treeTrunkExtensionMin, treeTrunkExtensionMax,
         treeBranchExtensionMin, treeBranchExtensionMax, treeTrunkRotationMax, treeBranchRotationMax,
         startingTrunkScale, maximumTrunkScale, defaultGrowTimeMultiplier, rotSpeed, scaleSpeed, positionSpeed,
         foliageScaleSpeed, doneGrowing)

  std::vector<Ref<TreeBranch>> branches;
  Ref<LeafSpawner> crown;
  Vector3 awakeScale;
  float totalGrowthTime = 0, owedGrowthTime = 0;
  bool doneGrowing = false;
};
