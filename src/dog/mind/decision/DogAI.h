#pragma once
#include <map>

#include "dog/mind/brain/Need.h"
#include "dog/mind/decision/Headway.h"
#include "dog/mind/fixations/FixationType.h"
#include "engine/scene/Object.h"
#include "engine/scene/Signal.h"

class BehaviorScorer;
class DistractionBase;
class DogBehaviorBase;
class DoggyBrain;
class FixationBase;
class ReservableObject;
class RoomBase;
enum class GameMode;
enum class IndicatorAction;
enum class Requirement;

/// Where on a target a dog aims: which part, and the point of it that it can reach.
struct TransformAndPos {
  bool valid = false;
  Ref<Object> transform;
  Vector3 closestPosition;
};

/// What a search for a behaviour is restricted to; by default nothing.
struct BehaviorWish {
  Ref<Object> neededTarget;
  Need neededNeed = Need::None;
  Ref<DogBehaviorBase> neededBehavior;  // this dog's or another's: the name counts
  FixationType neededFixationType = FixationType::NONE;
  bool requireReinforcement = false;  // only what the dog was praised for
  bool forceInterrupt = false;        // whatever the dog is doing
  bool userIssued = false;            // a command of the player
  std::optional<Vector3> associatedPosition;
};

/// Decides what a dog does next. It sits on the dog's root.
///
/// Three things steer a dog. A fixation is what it has on its mind for about a minute, and chooses one behaviour after
/// the other. A distraction is a sudden urge or idea, which anybody may offer; it goes before the fixation. A command
/// of the player holds off both, though a new distraction still displaces it. Each of them only says what it wishes
/// for; which behaviour that is, and on which target, is drawn by chance, weighted by how much the dog wants it.
class DogAI : public Component {
 public:
  /// Gives the dog its behaviours. In a scene without a home there is nothing to decide, and it stays switched off.
  void Initialize();
  /// Switching off ends what the dog does, if the player could.
  void SetEnabled(bool enabledVal);
  bool AIEnabled = false;

  DoggyBrain& Brain() const;
  GameMode GetCurrentGameMode() const { return gameMode; }

  // --- the dog's behaviours, sorted by name

  const std::vector<Ref<DogBehaviorBase>>& GetAllBehaviors() const { return behaviorScripts; }
  const std::vector<Ref<DogBehaviorBase>>& GetBehaviorsOfGroup(FixationType group) const;
  /// None for an empty group.
  Ref<DogBehaviorBase> GetFirstBehaviorOfGroup(FixationType group) const;
  Ref<DogBehaviorBase> GetBehaviorForIndicatorAction(IndicatorAction action) const;

  // --- what it does now

  Ref<DogBehaviorBase> GetCurrentBehavior() const { return currentBehavior; }
  /// Whether the player has told it to do that.
  bool IsObeying() const { return currentCommandUserIssued; }
  const std::shared_ptr<FixationBase>& GetCurrentFixation() const { return currentFixation; }
  const std::shared_ptr<DistractionBase>& GetCurrentDistraction() const { return currentDistraction; }

  /// What the dog is doing ends here. With a cause the dog minds it, but a critical behaviour goes on.
  void ForceInterruptBehavior(Ref<Object> objectCause = nullptr);
  Signal<> behaviorInterrupted;
  /// The same by the player, who needs no answer.
  void StopForPlayer();
  /// The last thing that a behaviour does.
  void OnBehaviorFinished(bool naturalFinish);
  Signal<const DogBehaviorBase&, bool> behaviorFinished;
  Headway headway;
  /// The dog takes a moment before it decides anything.
  void SetGracePeriodTimer() { currentGracePeriodTimer = gracePeriodTimer; }

  /// Of a dog, its chest is kept.
  void SetTargetObject(Ref<Object> newObj);
  Ref<Object> GetTargetObject() const { return targetObject; }
  void ClearTargetObject();
  Ref<RoomBase> GetTargetRoom() const { return targetRoom; }
  void ClearTargetRoom() { targetRoom = nullptr; }
  /// Both give up the reservation of the one before.
  void SetTargetReservableObject(Ref<ReservableObject> obj);
  void ClearTargetReservableObject() { SetTargetReservableObject(nullptr); }
  Ref<ReservableObject> GetTargetReservableObject() const { return targetReservableObject; }

  // --- choosing (DogAI.Search.cpp). True when a fitting behaviour has started, or was running already.

  bool FindNewBehavior(const BehaviorWish& wish = {});
  bool FindNewNeedBehavior(Need need, bool forceInterrupt, Ref<Object> neededTarget = nullptr);
  bool FindNewFixationTypeBehavior(FixationType group, bool forceInterrupt, Ref<Object> neededTarget = nullptr);
  bool FindNewTargetedBehavior(Ref<Object> target, bool forceInterrupt);
  bool FindNewReinforcedBehavior(bool forceInterrupt, Ref<Object> neededTarget = nullptr);
  /// The behaviour of that name. Without a target, one that needs any chooses its own.
  bool TryRunBehavior(Ref<DogBehaviorBase> behavior, Ref<Object> target, bool forceInterrupt, bool userIssued = false,
                      std::optional<Vector3> associatedPosition = {});
  /// For a behaviour that may be replaced: whatever the dog wants more. It thinks about that once a second.
  bool FindBetterBehavior();
  /// From now on only what serves that need is chosen; None ends it.
  void SetTargetNeedOverride(Need need);
  /// Whether it promises to do the need good; with `inverse`, harm.
  static bool WillBehaviorSolveForNeed(Ref<DogBehaviorBase> behavior, Need need, bool inverse = false);

  struct BehaviorTargetCombo {
    Ref<DogBehaviorBase> behavior;
    Ref<Object> target;
  };
  /// All that a wish could come to, each with its weight in the draw.
  struct Candidates {
    std::vector<BehaviorTargetCombo> combos;
    std::vector<float> weights;
  };
  Candidates FindCandidates(const BehaviorWish& wish);
  /// Draws until it has one whose target can be walked to.
  std::optional<BehaviorTargetCombo> ChooseBehavior(Candidates candidates, const BehaviorWish& wish = {});
  bool CanWalkTo(Object& target) const;

  // --- distractions

  /// With `autoTest` it has to pass the two tests below. It is refused as well if its behaviour cannot start.
  bool TryAddNewDistraction(std::shared_ptr<DistractionBase> newDistraction, bool useTimeSinceLastDistraction = true,
                            bool autoTest = true, bool ignoreLocks = false);
  bool CanTryRunDistraction(const DistractionBase& newDistraction, bool useTimeSinceLastDistraction, bool ignoreLocks,
                            bool ignorePriority) const;
  bool DoesNewDistractionPassRandomCheck(const DistractionBase& newDistraction) const;
  /// The behaviour that it has started runs on.
  void OnDistractionDone(const DistractionBase& distraction);
  void LockDistractions() { distractionsLocked = true; }
  void UnlockDistractions() { distractionsLocked = false; }

  /// Ends the fixation, and whatever the dog is doing.
  void OnFixationDone();

  // --- commands and what others do to the dog (DogAI.Reactions.cpp)

  /// The dog's indicator tells the player whether it obeys.
  bool TryRunIndicatorBehavior(IndicatorAction action, Ref<Object> target = nullptr,
                               std::optional<Vector3> associatedPosition = {});
  /// Pays loot. Lively dogs get more out of everything, lazy ones less.
  void UpdateNeed(Need need, float amount, bool modifyViaPersonality);
  void OnGrabbedByPlayer();
  void OnLevitatedByDog(Ref<Object> /*levitator*/) { OnGrabbedByPlayer(); }
  void OnGrowledAtByDog(Ref<Object> growlingDog);
  void OnComplainedAtByDog(Ref<Object> complainerDog);
  void OnBittenByDog(Ref<Object> biteDog);
  /// The dog has hit something hard, or something has hit it.
  void OnStrongCollision(Ref<Object> collidingObject);

  // --- the body and its surroundings (DogAI.Requirements.cpp)

  bool RequirementFilled(Requirement requirement) const;
  bool IsValidRotation() const;
  /// The room that the dog is in, or nearest to.
  Ref<RoomBase> GetCurrentRoom() const;
  uint64_t GetDogID() const;

  // --- where a target is, as seen from the mouth (DogAI.TargetPoints.cpp)

  /// The nearest point that no other thing hides, on the target or on what is below it. An object that dogs use at a
  /// certain place has that place, which does not count as valid.
  TransformAndPos GetBestTransformAndPosForTarget(Object& target, bool topLevel, int chosenHeadIndex);
  /// The part with that point; none when the dog cannot reach any.
  Ref<Object> GetBestPosTransformForTarget(Object& target) {
    return GetBestTransformAndPosForTarget(target, true, 0).transform;
  }
  /// That point, or the target's middle.
  Vector3 GetBestPosForTarget(Object& target);

  /// Whether nothing stands between the dog and the target on the floor. Dogs are no obstacles.
  bool CanRaycastToObject(Object& target);

  Vector3 MouthPosition(int head = 0) const;
  /// Heads beside the trunk come to stand on either side of a place.
  Vector3 MiddleOfMouths() const;

  void Created() override;
  void EachFrame() override;
  void Removed() override;

 private:
  void InitializeDogBehaviors();
  void SetCurrentBehavior(const BehaviorTargetCombo& chosen, std::optional<Vector3> associatedPosition);
  void FindNewFixation();
  void ExcuseItself();

  bool IsPotentialBehavior(DogBehaviorBase& behavior, const BehaviorWish& wish);
  bool CanBehaviorReplaceCurrent(DogBehaviorBase& behavior, const BehaviorWish& wish, BehaviorScorer& scorer);
  std::vector<Ref<Object>> FindPotentialTargets(const DogBehaviorBase& behavior, Ref<Object> neededTarget);
  bool LiesTooHigh(Object& thing) const;

  void Upset(float anger, float stress);
  void DropWithChance(float chanceOfStandardDog);

  bool CanRaycastToDog(Object& dog);
  Vector3 FacingPoint() const;
  TransformAndPos CleanCastToPosition(Vector3 from, Vector3 position, Object& target) const;

  std::string templatePath = "DogBehaviors";
  float gracePeriodTimer = 2, minTimeBetweenDistractions = 1;  // seconds
  float layaboutEnergyMod = 0.75f, goofEnergyMod = 1.1f;
  float bittenAnger = -0.1f, bittenStress = -0.1f, growlAnger = -0.05f, growlStress = -0.05f;
  float angerOnStrongCollision = -0.05f, stressOnStrongCollision = -0.02f;
  float lovesPickupBoredom = 0.05f, hatesPickupStress = -0.1f, hatesPickupAnger = -0.1f;
  bool debugLogging = false;
  FIELDS(templatePath, gracePeriodTimer, minTimeBetweenDistractions, layaboutEnergyMod, goofEnergyMod, bittenAnger,
         bittenStress, growlAnger, growlStress, angerOnStrongCollision, stressOnStrongCollision, lovesPickupBoredom,
         hatesPickupStress, hatesPickupAnger, debugLogging)

  Ref<DoggyBrain> brainRef;
  GameMode gameMode{};
  std::vector<Ref<DogBehaviorBase>> behaviorScripts;
  std::map<FixationType, std::vector<Ref<DogBehaviorBase>>> fixationTypeBehaviorMapping;

  Ref<DogBehaviorBase> currentBehavior;
  Ref<Object> targetObject;
  Ref<RoomBase> targetRoom;
  Ref<ReservableObject> targetReservableObject;
  // Shared, because both end themselves in the middle of their own calls.
  std::shared_ptr<FixationBase> currentFixation;
  std::shared_ptr<DistractionBase> currentDistraction;
  std::map<FixationType, float> fixationLockoutMap;  // seconds left
  float currentGracePeriodTimer = 0, timeSinceLastDistraction = 0;
  double nextIdeaTime = 0;
  bool distractionsLocked = false, currentCommandUserIssued = false;
  Need currentNeedOverride = Need::None;
};
