#pragma once
#include "gut_garden/garden/GrowStage.h"
#include "home/rooms/SavedWhenPlaced.h"
#include "presentation/motion/Inchworm.h"

class ConstructionManager;

/// Ground cover on a room's plant grid. It steps through its stages, seeds its like around itself, and lies flat while
/// something stands on it.
class Growable : public Component, public SavedWhenPlaced {
 public:
  int CurrentStage() const { return currentGrowStage; }
  /// Something stands on it now.
  void ReportSquish() { squishReported = true; }

  void Save(SaveablePlacedObject& record) const override;
  void Load(const SaveablePlacedObject& record) override;
  /// Becomes as old and as large as another plant of its kind. For developers.
  void CopyGrowable(const Growable& other);

  void Created() override;
  void EachFrame() override;
  void Removed() override;

 private:
  const GrowStage& Stage() const { return growStages[size_t(currentGrowStage)]; }
  void ActivateGrowStage(int stage);
  void TickGrowStage(float seconds);

  void ResetSpreadTimer();
  void CheckSpread(float seconds);
  void TrySpread();

  void CheckSquish();
  void Bounce(Vector3 from, Vector3 to, float seconds, Inchworm::EaseStyle style);

  Ref<Object> scaleObject;  // holds the models, but not the triggers
  std::vector<GrowStage> growStages;
  float lowScaleMult = 0.75f, highScaleMult = 1;
  int currentGrowStage = 0;
  float timeToSquish = 0, timeToUnsquish = 1;  // seconds with and without something on it
  Vector3 squishScale{1, 0.25f, 1};
  FIELDS(scaleObject, growStages, lowScaleMult, highScaleMult, currentGrowStage, timeToSquish, timeToUnsquish,
         squishScale, currentGrowTimer, isSquished)

  float finalScale = 1;
  float currentGrowTimer = 0, currentSpreadTimer = 0;
  int currentSpreadAttempts = 0;
  bool canStillSpread = true;
  bool isSquished = false, squishReported = false;
  float timeSquished = 0, timeWithoutSquish = 0;
  Inchworm::Segment currentEase;
  Ref<Inchworm> inchworm;
  Ref<ConstructionManager> constructionRef;
};

/// On the trigger of a stage of ground cover.
class SquishReporter : public Component {
 public:
  void TriggerStays(Collider& other) override;

 private:
  Ref<Growable> growableRef;
  FIELDS(growableRef)
};
