#pragma once
#include "engine/scene/Template.h"
#include "engine/sound/PlayingSound.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/InventoryItem.h"

class CocoonIndicator;
class CocoonTimer;
class Wriggle;
struct Metamorphosis;

/// Stands for a dog while that grows one stage older; meanwhile the dog is nothing but its record. When its time is up
/// the player hatches it. How it hangs is the affair of the CocoonAscent beside it.
class Cocoon : public Component {
 public:
  uint64_t associatedDogID = 0;        // whoever makes a cocoon sets it at once
  bool hasRequestedHatchling = false;  // from then on the cocoon no longer stands for the dog

  Ref<Object> GetFocusTransform() const { return particlesTransform; }
  /// Drops it from whatever it hangs from.
  void Disattach();

  /// The HUD is locked and no game is saved from here until the player has seen what came out.
  void StartHatchRoutine();
  CALLS(StartHatchRoutine)

  // --- petting. It counts for a goal and changes no gene.

  void ShowPettingGUI();
  void UpdatePettingTimer(float seconds);
  void HidePettingGUI();
  /// Whether it has been petted for long enough.
  bool ExtraMutation() const { return petTimeCurrent >= petTimeNeeded; }

  SaveableCocoon Save() const;
  void Load(const SaveableCocoon& record);

  void Created() override;
  void Begin() override;
  void EachFrame() override;
  void Removed() override;

 private:
  void SetWeight();
  void RemoveSigns();

  void OnOriginalDogCreated(Ref<Object> copy);
  Routine HatchRoutineCreateDog();
  void RequestHatchling();
  void HatchCallback(Ref<Object> hatchling);
  Routine PostHatchRoutine(Ref<Object> hatchling);
  void LeaveOpenedShell();
  void CreateHatchGUI();
  void MutationUIFinishedCallback();
  void ReportCutShort() const;
  void EndHatch();

  Ref<Object> timerTransform, indicatorTransform, particlesTransform;
  Ref<Wriggle> shell;
  Template cocoonTimerBlueprint, cocoonIndicatorBlueprint, mutationGUI;
  Template goopParticles, goopParticlesBurst, smokeParticles, spawnParticles, heartBurstParticles;
  const InventoryItem* openedCocoonItem = nullptr;
  float openedCocoonScale = 1;                  // as a share of its own
  float hatchTimerMax = 30, petTimeNeeded = 2;  // seconds
  float tutorialHatchTimerMultiplier = 3;
  float defaultScale = 4;  // at which mass and offset hold as they are given
  Vector3 centerOfMassOffset{0, -0.35f, -0.1f};
  float tumbleTorque = 500;  // of the hatchling, for each degree of a random turn
  std::string dripSound = "cocoon_drip", cocoonBurstSound = "cocoon_final_burst";
  std::string dogSpawnCocoonSound = "dog_spawn_cocoon", ambientNoiseSound = "cocoon_internal_ambience";
  std::string cocoonIconSound = "cocoon_hatch_icon", mutationUpIconSound = "cocoon_mutation_up_icon";
  float hatchTimerCurrent = 0, petTimeCurrent = 0;
  FIELDS(timerTransform, indicatorTransform, particlesTransform, shell, cocoonTimerBlueprint, cocoonIndicatorBlueprint,
         mutationGUI, goopParticles, goopParticlesBurst, smokeParticles, spawnParticles, heartBurstParticles,
         openedCocoonItem, openedCocoonScale, hatchTimerMax, petTimeNeeded, tutorialHatchTimerMultiplier, defaultScale,
         centerOfMassOffset, tumbleTorque, dripSound, cocoonBurstSound, dogSpawnCocoonSound, ambientNoiseSound,
         cocoonIconSound, mutationUpIconSound, hatchTimerCurrent, petTimeCurrent)

  float defaultMass = 1;
  Ref<CocoonTimer> currentTimer;
  Ref<CocoonIndicator> cocoonIndicator;
  PlayingSound ambience;

  /// While it hatches it holds the locks.
  enum class HatchStep { None, CopyingTheDog, Dripping, AwaitingTheBody, Tumbling, ShowingResults };
  HatchStep hatchStep = HatchStep::None;
  std::shared_ptr<Metamorphosis> metamorphosis;  // from the moment in which the record has grown up
  Ref<Object> originalDog;                       // a copy of the dog as it was, until the screen takes it
  Ref<Object> hatchlingRef, instantiatedOpenedCocoon;
};
