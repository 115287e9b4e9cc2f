#pragma once
#include "engine/scene/Template.h"
#include "engine/sound/PlayingSound.h"
#include "home/dens/DenUpgradeType.h"
#include "home/rooms/SavedWhenPlaced.h"

class Body;
class BoundingBoxComponent;
class DogDenInterior;

/// Save files hold the numbers. CLEARED is a patch that waits for dirt; STAGE_1 is the finished den.
enum class DenStage { EMPTY, CLEARED, STAGE_1 };

/// A den in a room. Dogs clear a patch, bring dirt to it and finish it; from then on they live in its interior, which
/// is a place far away.
class DogDen : public Component, public SavedWhenPlaced {
 public:
  using DenCallback = Callback;

  // --- building it

  /// A finished den gets its interior, at that place or at the first free one.
  void SetStage(DenStage newStage, std::optional<int> interiorIndex = {});
  DenStage GetCurrentDenStage() const { return currentStage; }
  bool IsCompleted() const { return currentStage > DenStage::CLEARED; }
  bool CanBeMovedManually() const { return IsCompleted(); }

  /// Uses the clump up, unless there is enough dirt already.
  void CollectDirt(Object& dirtClump);
  int GetDirtClumpCount() const { return dirtClumps; }
  int GetRequiredDirtClumpCount() const { return requiredDirtClumps; }

  bool CanFinalize() const;
  /// The dog vanishes in a cloud, and is inside when that has settled. A dog that comes second is interrupted.
  void FinalizeDenConstruction(Ref<Object> dog, DenCallback callbackRef);
  bool IsBeingFinishedBy(Ref<Object> dog) const { return dog && dogClearingArea == dog; }
  bool IsExpandable() const;

  // --- who and what is inside (DogDen.Occupants.cpp)

  bool CanAddOccupant() const;
  void AddOccupant(Ref<Object> dog);
  void RemoveOccupant(uint64_t dogID);
  int GetNumberOfCurrentOccupants() const { return int(currentOccupants.size()); }
  bool IsEmpty() const { return currentOccupants.empty(); }
  /// Other than dogs.
  bool HoldsAnyObject() const;

  // They come flying out of its mouth; all objects one a frame.
  void ExpelDogs();
  void ExpelDog(Object& dog);
  void ExpelAllObjects();
  void ExpelObject(Object& obj);
  /// Where dogs go in and come out.
  Vector3 GetMouth() const;
  static constexpr float mouthReach = 4.6f;  // from its middle, for who plans a den; its template says the same

  // --- its look

  /// Unless it is loaded, the look changes in a puff.
  void ApplyDenUpgrade(DenUpgradeType newUpgradeType, bool fromLoad);
  DenUpgradeType GetCurrentDenUpgrade() const { return currentUpgradeType; }
  /// The part of it that shows while it has that look.
  Ref<Object> GetObjectForUpgradeType(DenUpgradeType type) const;
  void OpenUpgradeUI();

  // --- saving, and its end

  void Save(SaveablePlacedObject& record) const override;
  void Load(const SaveablePlacedObject& record) override;
  bool IsWorthSaving() const override { return currentStage != DenStage::EMPTY; }
  void OnRemovedFromRoom(bool) override { PreDestroy(); }
  /// It will be removed because the scene is left, so all stays inside.
  void MarkForTravel() { markedForDestroyFromTravel = true; }
  /// Ends all that it does and takes its interior away, once.
  void PreDestroy();

  int maxOccupants = 2;  // before it is dug larger
  CALLS(ExpelDogs, ExpelAllObjects, OpenUpgradeUI)

  void Created() override;
  void Removed() override { PreDestroy(); }

 private:
  uint64_t UID() const;
  BoundingBoxComponent& BBC() const;
  void ShowStage(DenStage stage) const;
  void ShowDirt() const;
  void ShowUpgrade() const;
  void DisplayDirtCollectedMessage(Vector3 pos);
  static void Blast(Body& body, float force, Vector3 origin, float upward);
  void PushAllAway(const Box& area) const;
  void OnClearAreaRoutineFinished(bool fromDestroy);
  Routine ClearAreaRoutine(Ref<Object> dog, DenCallback callbackRef);
  Routine DenUpgradeRoutine();
  Routine ExpelRoutine();

  Ref<Object> stageEmpty, stageCleared, stage_1;
  Ref<Object> dirtHeap;  // on the patch; it grows with each clump
  Ref<Object> denUpgradeNone, denUpgradeZQ, denUpgradeSpooky, denUpgradeSpacelab, denUpgradeSuburban, denUpgradeJungle,
      denUpgradeRocky;
  Template denInteriorBlueprint, denUpgradeGUIBlueprint, worldMessageBlueprint;
  Template denCreatedParticles, denUpgradeParticles, constructionParticles, dirtCollectedParticles;
  std::string dirtCollectedMessage = "+1";
  Color dirtCollectedColor{0, 1, 0, 1};
  Vector3 messageOffset{0, 1.5f, 0};
  DenStage currentStage = DenStage::EMPTY;
  DenUpgradeType currentUpgradeType = DenUpgradeType::NONE;
  int dirtClumps = 0, requiredDirtClumps = 20;
  float clearingForce = 3000, dogExpelForce = 30000, objectExpelForce = 5000;  // newtons, for one physics step
  float goofBoredomFromExpel = 0.2f, layaboutStressFromExpel = -0.15f;
  std::string denConstructionStartedSound = "denConstruction_start", denInProgressSound = "denConstruction_loop",
              denCreatedSound = "denConstruction_end", denUpgradeSound = "dogDen_Upgrade",
              dirtCollectSound = "dirt_collect";
  FIELDS(stageEmpty, stageCleared, stage_1, dirtHeap, denUpgradeNone, denUpgradeZQ, denUpgradeSpooky,
         denUpgradeSpacelab, denUpgradeSuburban, denUpgradeJungle, denUpgradeRocky, denInteriorBlueprint,
         denUpgradeGUIBlueprint, worldMessageBlueprint, denCreatedParticles, denUpgradeParticles, constructionParticles,
         dirtCollectedParticles, dirtCollectedMessage, dirtCollectedColor, messageOffset, currentStage,
         currentUpgradeType, maxOccupants, dirtClumps, requiredDirtClumps, clearingForce, dogExpelForce,
         objectExpelForce, goofBoredomFromExpel, layaboutStressFromExpel, denConstructionStartedSound,
         denInProgressSound, denCreatedSound, denUpgradeSound, dirtCollectSound)

  std::vector<uint64_t> currentOccupants;  // in the order of their entry
  Ref<DogDenInterior> instantiatedInteriorRef;
  Running currentUpgradeRoutine, currentExpelRoutine, activeClearAreaRoutine;
  Ref<Object> dogClearingArea, instantiatedConstructionParticles;
  Vector3 clearedFrom;  // where the den was when that dog vanished
  PlayingSound constructionSound;
  bool isBeingFinalized = false, destroyFunctionalityRun = false, markedForDestroyFromTravel = false;
};
