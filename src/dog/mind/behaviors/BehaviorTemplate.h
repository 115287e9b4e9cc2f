#pragma once
#include "core/util/Tags.h"
#include "dog/actions/objects/ReservableObject.h"
#include "dog/mind/behaviors/Conditions.h"
#include "dog/mind/behaviors/DogAction.h"
#include "dog/mind/behaviors/DogBehaviorEnum.h"
#include "dog/mind/behaviors/FeelingTowardsTarget.h"
#include "dog/mind/brain/DogPersonality.h"
#include "dog/mind/fixations/FixationType.h"
#include "player/ring/IndicatorAction.h"

/// Divides a behaviour's score by 1, 2, 25, 100 or 1000.
enum class BehaviorPriority { Critical, High, Medium, Low, Miniscule };

enum class GhostAllowance { ALLOWED, NOT_ALLOWED, REQUIRED };

enum class PayoutTime {
  END,                         // at a natural finish
  CONTINUOUS,                  // all through the main actions; it is not advertised
  BEHAVIOR_DEFINED,            // when an act says so
  BEHAVIOR_DEFINED_AND_VALUED  // when an act says so, and as much as it says
};

/// A change of a need. In data: ["Boredom", 0.1, "END"].
struct NeedLoot {
  Need dogNeed = Need::None;
  float amount = 0;
  PayoutTime payoutTime = PayoutTime::END;
  FIELDS(dogNeed, amount, payoutTime)
};

enum class AfterExitConditionsMet { FINISH, REPLACEMENT_ALLOWED };

/// What else a dog takes for its target when it runs into it. One of the same kind will always do.
enum class RetargetStrategy { NOT_ALLOWED, SAME_TAG, SAME_TAG_OR_NEW_TAGS };

/// Where a dog goes first.
enum class BehaviorLocationInfo {
  PREFER_ISOLATED_LOCATION,
  PREFER_BUSY_LOCATION,
  PREFER_EMPTY_LOCATION,
  PREFER_NON_DEN_ISOLATED_LOCATION,
  PREFER_NEST_ISOLATED_LOCATION,
  PREFER_BEDROOM_ISOLATED_LOCATION
};

/// All that a designer says about a behaviour; data/DogBehaviors/README.md tells how it plays together.
struct BehaviorTemplate {
  std::string readableName;   // for those who look for it in its group
  std::string localizedName;  // the term that names it when it is praised or scolded

  // --- who asks for it

  FixationType fixationType = FixationType::NONE;                     // its group
  IndicatorAction associatedIndicatorAction = IndicatorAction::NONE;  // the command that runs it
  bool autoAddToDog = true;
  bool advertise = true;  // otherwise it runs only when it is asked for by name
  bool allowedInBreedingCenter = false;
  GhostAllowance ghostsAllowed = GhostAllowance::ALLOWED;
  std::vector<SerializableStartCondition> startConditions;
  std::vector<TagsEnum> heldObjectTags;  // the dog has to hold one of these, from start to finish
  float lockoutTime = 0;                 // seconds after each run in which it cannot start

  // --- how much dogs want it

  BehaviorPriority priority = BehaviorPriority::Medium;
  std::vector<PersonalityScoreModifier> personalityScoreModifiers;
  std::vector<NeedLoot> falseAds;  // promised instead of the real loot for the same need
  bool debugMustRun = false;
  bool canReinforce = true;
  DogBehaviorEnum reinforcementRetarget = DogBehaviorEnum::NONE;  // it is praised and scolded as that one

  // --- its target

  std::vector<TagsEnum> tags;
  std::vector<SerializableTargetCondition> targetConditions;
  FeelingTowardsTarget feelingTowardsTarget = FeelingTowardsTarget::NONE;
  RetargetStrategy retargetingStrategy = RetargetStrategy::SAME_TAG;
  std::vector<TagsEnum> additionalRetargetingTags;
  ReservableObjectType targetReservableType = ReservableObjectType::NONE;
  bool flipReservationRequirements = false;  // it wants those that are taken, and reserves nothing

  // --- what the dog does

  bool requireMouth = false;            // it drops all but its target first
  bool dropTargetBeforeRunning = true;  // if it does not need its mouth
  bool ambientFocusAllowed = true;      // it may glance around meanwhile
  std::vector<BehaviorLocationInfo> preferredLocationInfo;
  std::vector<DogAction> preActions;  // each is stopped when it is complete
  std::vector<DogAction> actions;     // all go on until the behaviour ends

  // --- how it ends

  std::vector<SerializableExitCondition> exitConditions;  // each counts only while all before it hold
  AfterExitConditionsMet afterExitConditions = AfterExitConditionsMet::FINISH;
  bool userCancelable = true;
  bool cancelOnInvalidRotation = false, cancelFromLoudNoises = false;

  // --- what comes of it

  std::vector<NeedLoot> needLoot, needLootForTarget;
  std::vector<NeedLoot> earlyEndLoot;   // when somebody disturbs it
  float continuousPayoutLootTimer = 1;  // seconds in which CONTINUOUS loot is paid once

  // --- dogs nearby may join in: how often they are tempted, and with what chance

  bool canDistractDogs = false;
  float distractionTimerMin = 1, defaultDogDistractionWeight = 0.1f;
  float positiveRelationshipDistractionMultiplier = 2, negativeRelationshipDistractionMultiplier = 0.2f;
  float aloofDistractionMultiplier = 0.2f, socialDistractionMultiplier = 2;

  FIELDS(readableName, localizedName, fixationType, associatedIndicatorAction, autoAddToDog, advertise,
         allowedInBreedingCenter, ghostsAllowed, startConditions, heldObjectTags, lockoutTime, priority,
         personalityScoreModifiers, falseAds, debugMustRun, canReinforce, reinforcementRetarget, tags, targetConditions,
         feelingTowardsTarget, retargetingStrategy, additionalRetargetingTags, targetReservableType,
         flipReservationRequirements, requireMouth, dropTargetBeforeRunning, ambientFocusAllowed, preferredLocationInfo,
         preActions, actions, exitConditions, afterExitConditions, userCancelable, cancelOnInvalidRotation,
         cancelFromLoudNoises, needLoot, needLootForTarget, earlyEndLoot, continuousPayoutLootTimer, canDistractDogs,
         distractionTimerMin, defaultDogDistractionWeight, positiveRelationshipDistractionMultiplier,
         negativeRelationshipDistractionMultiplier, aloofDistractionMultiplier, socialDistractionMultiplier)
};
