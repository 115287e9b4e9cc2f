#pragma once
#include "dog/mind/behaviors/BehaviorTemplate.h"
#include "dog/mind/behaviors/DogBehaviorTargetedEnum.h"
#include "engine/scene/Object.h"
#include "player/placement/Cell.h"

class DenExpansion;
class DogAI;
class MouthController;
class RoomBase;

/// One thing that a dog can do, and how far it has got with it. Each dog has its own copy of every template.
///
/// A run takes one step after the other: first the pre-actions, then the actions, and then it waits for its exit
/// conditions. A step asks the body or one of the dog's acts for something, and is complete when that calls back.
/// This class is the kind that has no target; the others add their own steps.
class DogBehaviorBase : public Component, public BehaviorTemplate {
 public:
  void SetAssociatedDog(Object& dog);
  const std::string& Name() const { return object->name; }
  /// Under this name the dog remembers praise and scolding for it.
  const std::string& GetReinforcementKey() const { return reinforcementKey; }

  // --- its kind

  virtual bool IsTargeted() const { return false; }
  virtual bool IsRoomBehavior() const { return false; }
  virtual bool IsReserveBehavior() const { return false; }
  virtual bool IsPairedBehavior() const { return false; }
  virtual bool IsCreateBuildableObjectBehavior() const { return false; }
  bool NeedsTarget() const { return IsTargeted() || IsRoomBehavior() || IsReserveBehavior(); }
  /// The object that a targeted behaviour acts on; of a dog, its chest.
  virtual Ref<Object> GetTarget() const { return nullptr; }
  virtual DogBehaviorTargetedEnum GetTargetedEnum() const;
  /// Its target is gone.
  virtual bool NeedsCancel() const { return false; }

  // --- whether it can run, and what it promises

  virtual bool InternalStartConditionsMet() const;
  bool HeldObjectTagsValid() const;
  bool TargetConditionsMet(Object& potentialTarget) const;
  virtual bool PairedTargetConditionsMet(Object& /*potentialPartner*/) const { return true; }
  float GetNeedAdvertisement(Need need) const;

  // --- a run. Only the dog's AI starts and finishes it.

  virtual void StartBehavior();
  /// A natural finish pays the END loot; any other pays the early one, but only if it has a cause.
  void FinishBehavior(bool naturalFinish, Ref<Object> objectCause = nullptr);
  bool IsRunningBehavior() const { return isRunningBehavior; }
  bool IsRunningMainBehavior() const { return isRunningBehavior && preActionsFinished; }
  /// It ended before anything came of it.
  bool WasInVain() const { return !preActionsFinished || (actionIndex == 0 && !actions.empty()); }
  /// It has done all that it had to do, and only goes on until the dog has a better idea.
  bool CanBeReplaced() const { return canBeReplaced; }
  /// It is just stopping its acts.
  bool IsFinishing() const { return isFinishing; }
  bool IsBehaviorValidForReinforcement() const;
  /// The step that it is at, or was at when it ended; none after the last one.
  std::optional<DogAction> GetCurrentStep() const;

  // --- for acts

  void AwardBehaviorDefinedLoot() { AwardNeedLoot(PayoutTime::BEHAVIOR_DEFINED); }
  void AwardBehaviorDefinedAndValuedLoot(float amount) {
    AwardNeedLoot(PayoutTime::BEHAVIOR_DEFINED_AND_VALUED, amount);
  }
  void HandleLoudNoise(Ref<Object> noiseSource);
  void HandleInterruption(Ref<Object> source, bool surpriseParticles);

  /// Keeps other dogs from choosing the nine floor cells around a place, until the run ends or reserves others.
  void ReservePositionInRoom(Vector3 position, RoomBase& room);
  void ReleaseReservedTiles();

  // --- handed in by whoever has started it, before its first step

  Vector3 storedPosition;
  uint64_t storedRoomUID = 0;
  std::optional<Cell> storedGridSquare;
  Ref<DenExpansion> storedDenExpansion;

  void EachFrame() override;

 protected:
  /// In each frame of a run.
  virtual void UpdateBehavior();
  /// Begins a step (DogBehaviorBase.Steps.cpp).
  virtual void RunAction(DogAction action);
  /// Stops what a step has begun, if it still goes on.
  virtual void FinalizeAction(DogAction action, bool naturalFinish);
  /// A kind's own part of the finish, when all acts are stopped and the loot is paid.
  virtual void CleanUp(bool /*naturalFinish*/) {}
  /// The present step is complete.
  void ActionFinishedCallback();
  /// The same for somebody else to call. It does nothing once the run has left this step.
  Callback WhenDone();
  void Interrupt();
  bool IsHoldingTarget() const;

  /// One of the dog's components.
  template <class T>
  T& The() const {
    return *associatedDog->Get<T>();
  }

  Ref<Object> associatedDog;
  Ref<DogAI> associatedAI;
  Ref<MouthController> mouthRef;
  bool heldObjectTagsOverride = false;

 private:
  friend struct FieldAccess;
  template <class Visit>
  void EachField(Visit& visit) {
    FieldAccess::Fields<BehaviorTemplate>(*this, visit);
  }

  bool BeginAct(DogAction action);
  bool BeginWalk(DogAction action);
  bool DoAtOnce(DogAction action);
  void FreeMouth();
  bool IsWalkHopeless() const;
  void CheckExitConditions();
  void AwardNeedLoot(PayoutTime time, std::optional<float> customAmount = {});
  void DistractNearbyDogs();

  std::string reinforcementKey;
  bool isRunningBehavior = false, isFinishing = false, canBeReplaced = false;
  bool preActionsFinished = false, runningAction = false;
  size_t actionIndex = 0;
  uint32_t stepNumber = 0;  // counts on through all runs, so that a late callback can be told
  double lockedOutUntil = 0;
  float currentDistractionTimer = 0;
  Ref<RoomBase> reservedTilesRoom;
  std::vector<Cell> reservedTiles;
};
