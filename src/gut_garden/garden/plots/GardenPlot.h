#pragma once
#include "dog/body/physics/JointDataStruct.h"
#include "engine/scene/Template.h"
#include "presentation/motion/Inchworm.h"

class GardenPlotIndicator;
class GardenSign;
class Line;
struct GrowableObject;
struct Mulch;
struct SaveablePlacedObject;

/// A bed that grows one crop at a time. The ripe crop hangs on a vine; once it is pulled off or eaten, the same kind
/// grows again. A saved home does not keep any of this.
class GardenPlot : public Component {
 public:
  /// Opens the planting window.
  void ShowPlantGUI();
  void PlantNewGrowable(const GrowableObject* newGrowable, const Mulch* newMulch);

  /// What grows now or, failing that, what grew last.
  const GrowableObject* GetLatestGrowable() const { return growable ? growable : previousGrowable; }
  void ClearPreviousMulch() { previousMulch = nullptr; }
  /// 0 while nothing shows; k while the k-th model does.
  int GetCurrentGrowStage() const { return currentGrowStage; }
  Ref<Object> GetHangingCrop() const { return growJoint ? grownObject : nullptr; }

  // Each is called once, for the next crop.
  void SetFoodPlantedCallback(Callback callback) { currentFoodPlantedCallback = std::move(callback); }
  void SetFoodGrownCallback(Callback callback) { currentFoodGrownCallback = std::move(callback); }

  // For developers, who take a crop from one plot to another.
  void SaveObject(SaveablePlacedObject& data) const;
  void LoadObject(const SaveablePlacedObject& data);

  void Begin() override { StartBehavior(); }
  void EachFrame() override;
  void Disabled() override;
  void Removed() override;

 private:
  void StartBehavior();
  void UpdateGrowTimer();
  void SetGrowStage(int newStage);
  void HarvestCrops();
  void OnFinalObjectSpawned(Ref<Object> crop);
  void AttachGrownObject();
  void UpdateVine();
  void CutVine();

  Ref<Object> growSlot;
  std::vector<Template> growStages;  // models in their order; reaching the last one is the harvest
  Template gardenSignGUI, gardenPlotIndicatorBlueprint;
  Template dirtParticles, snapParticles, finalSpawnParticles;
  Ref<Line> vineLine;    // from the fixed body with the joint to the crop that hangs from it
  Ref<Joint> growJoint;  // there while something hangs
  Ref<GardenSign> sign;
  float bounceTime = 0.35f;
  FIELDS(growSlot, growStages, gardenSignGUI, gardenPlotIndicatorBlueprint, dirtParticles, snapParticles,
         finalSpawnParticles, vineLine, growJoint, sign, bounceTime, currentGrowStage, currentGrowTime, growMultiplier)

  const GrowableObject *growable = nullptr, *previousGrowable = nullptr;
  const Mulch *mulch = nullptr, *previousMulch = nullptr;
  int currentGrowStage = 0;
  float currentGrowTime = 0, growMultiplier = 1;
  Ref<Object> currentGrowObject, grownObject;
  std::optional<JointDataStruct> savedVineJointData;
  Ref<GardenPlotIndicator> indicatorRef;
  Inchworm::Segment currentBounceSegment;
  bool isHarvesting = false;  // the puff is there, but not yet the crop
  Callback currentFoodPlantedCallback, currentFoodGrownCallback;
};
