#pragma once
#include "engine/scene/Template.h"
#include "persistence/records/WorldRecords.h"

class BoundingBoxComponent;

/// A plant that stands on no grid. It grows from a seed through a mound and sprouts to its final form, as far as there
/// is room. Dogs wear it down, time heals it, and when its life is gone it falls apart into toys.
///
/// All its models stand on the origin of the top object.
class PlantController : public Component {
 public:
  Ref<Object> finalPlant;

  PlantStage GetPlantStage() const { return currentPlantStage; }
  void SetPlantStage(PlantStage newStage, bool fromLoad);
  /// A dog has bitten, grabbed or thrown it.
  virtual void OnAttackedByDog();

  SaveablePlant Save() const;
  void Load(const SaveablePlant& record);

  void Created() override;
  void EachFrame() override;
  void Removed() override;

 protected:
  virtual void FinalGrow() {}
  virtual void FinalStageConfirmation(bool /*fromLoad*/) {}
  virtual void OnBreak() {}

  /// Runs the timer, and tells when the next step of growth is due.
  bool IsGrowthDue();
  /// Adds `sproutAmount` to its height scale, unless it would touch something then.
  bool TryHeighten(BoundingBoxComponent& box);
  /// Whether the box, lifted by `checkMov`, meets anything but dogs and the plant.
  bool DoesPlantIntersect(BoundingBoxComponent& box, float checkMov) const;

  Ref<Object> seed, mound;
  std::vector<Ref<Object>> sproutStages;  // each 1 high at scale 1
  Ref<Object> finalPlantBoxHolder;        // the final plant's stem, likewise
  Template breakParticles{"Particles/plantPruned"};
  float startingLife = 2, sproutStageLifeUpdates = 2, finalLife = 25;
  float life = 2, maxLife = 2;
  float bitePower = 1;
  float recoverRate = 0.1f;  // life a second
  float finalPlantSize = 3;
  float moundGrowthTimeLow = 5, moundGrowthTimeHigh = 15;  // seconds between all steps of growth
  float sproutAmount = 0.1f;
  float debugTimeMultiplier = 100;
  PlantStage currentPlantStage = PlantStage::SEED;
  FIELDS(seed, mound, sproutStages, finalPlant, finalPlantBoxHolder, breakParticles, startingLife,
         sproutStageLifeUpdates, finalLife, life, maxLife, bitePower, recoverRate, finalPlantSize, moundGrowthTimeLow,
         moundGrowthTimeHigh, sproutAmount, debugTimeMultiplier, currentPlantStage)

  Ref<BoundingBoxComponent> treeBox;

 private:
  void ShowStage(PlantStage stage);
  void ResetGrowTimer();
  void ActivateSproutStage(int stageToActivate, bool fromLoad);
  void SproutGrow();
  void EnterFinalStage(bool fromLoad);
  void UpdateMaxLife(float newVal);
  void Break();

  float currentGrowTimer = 0;
  float maxSize = 0;  // half the height at which a sprout becomes the final plant
  int currentSproutStage = 0;
};

/// Marks a body of a final plant that stays fixed when the others come alive.
class PlantTree : public Component {
 public:
  void Created() override;
};
