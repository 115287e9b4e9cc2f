#pragma once
#include "dog/mind/brain/DogPersonality.h"
#include "dog/mind/brain/Need.h"
#include "dog/mind/brain/NeedBase.h"
#include "dog/mind/brain/Reinforcement.h"
#include "engine/base/Curve.h"
#include "engine/scene/Template.h"

class DogAI;
class DogBehaviorBase;
class DogEggLayingController;
class DogGutController;
class DogParticleController;
class DogPoopController;
class MouthController;
class SleepBehavior;
struct InventoryItem;

/// How a dog is: its needs, its character, its age, and what it has learned. It sits on the dog's root. What the dog
/// does about all that is decided by DogAI, to which the brain offers distractions when something presses.
class DoggyBrain : public Component {
 public:
  DogPersonality personality;

  // --- set-up, in this order: before the body exists, and when the dog is complete

  /// A dog that comes from a record gets its personality from there.
  void PreCreate(bool savedDog, bool traitsAllowed,
                 const std::optional<SaveableDogPersonality>& customPersonality = {});
  /// Only the needs of a dog that the player keeps change with time.
  void Initialize(bool permanentPlayerDog = false);
  bool IsInitialized() const { return initialized; }

  /// A ghost is never hungry or tired.
  void SetIsGhost();
  bool IsGhost() const { return isGhost; }
  /// A dog that is only shown in a screen feels nothing.
  void SetIsDisplayDog();

  // --- needs, from 0 to 1, where 1 is content

  float GetPercentageValueForNeed(Need need) const;
  float GetCurrentHunger() const { return hunger.GetValue(); }
  /// It has starved for so long that no furniture keeps it from its food any more.
  bool IsDesperate() const { return timeStarving > 60; }
  float GetCurrentStress() const { return stress.GetValue(); }
  float GetCurrentBoredom() const { return boredom.GetValue(); }
  float GetCurrentAnger() const { return anger.GetValue(); }
  float GetCurrentEnergy() const { return energy.GetValue(); }

  /// The dog shows how it takes the change.
  void UpdateNeed(Need need, float amount);
  void UpdateHunger(float amount) { UpdateNeed(Need::Hunger, amount); }
  void UpdateStress(float amount) { UpdateNeed(Need::Stress, amount); }
  void UpdateBoredom(float amount) { UpdateNeed(Need::Boredom, amount); }
  void UpdateAnger(float amount) { UpdateNeed(Need::Anger, amount); }
  void UpdateEnergy(float amount) { UpdateNeed(Need::Energy, amount); }
  /// Without any reaction.
  void SetNeed(Need need, float value);

  /// Time stands still for locked needs; nothing else changes frozen ones.
  void LockNeeds() { SetNeedsLocked(true); }
  void UnlockNeeds() { SetNeedsLocked(false); }
  void SetNeedsFrozen(bool frozen);

  /// By how much the need would press less after that change.
  float GetRelief(Need need, float amount) const;

  bool IsHungry(bool closeToFailure = false) const { return IsLow(hunger, closeToFailure); }
  bool IsTired(bool closeToFailure = false) const { return IsLow(energy, closeToFailure); }
  bool IsBored(bool closeToFailure = false) const { return IsLow(boredom, closeToFailure); }
  bool IsAngry() const { return anger.GetValue() <= secondaryNeedDistractionThreshold; }
  bool IsStressed() const { return stress.GetValue() <= secondaryNeedDistractionThreshold; }
  /// The most urgent of those that are low, or None.
  Need GetCurrentNeed(bool closeToFailure = false) const;
  bool IsHappy() const;
  /// 0 for a dog that is not happy, 1 for one that is full and wide awake.
  float GetHappyPercentage() const;
  bool IsSleeping() const;

  /// While they are locked, the dog shows no mood.
  void LockEmotionParticles() { emotionParticlesLocked = true; }
  void UnlockEmotionParticles() { emotionParticlesLocked = false; }

  /// In each step of a walk that does not get anywhere.
  void OnStuck(float seconds) { UpdateStress(stuckStress * seconds); }

  // --- stomach (DoggyBrain.Urges.cpp)

  bool CanBarf() const;
  void OnBarf() { barfMeter = 0; }
  /// Any bite may go down the wrong way, most of all a puppy's.
  void OnBiteTaken();
  void ChokeOnFood();
  bool CanLayCapsule() const;

  // --- age (DoggyBrain.Age.cpp)

  DogAge GetCurrentDogAge() const { return currentDogAge; }
  /// Seconds within this age; for an ancient dog since it became an adult.
  float GetCurrentDogAgeProgress() const { return currentDogAgeProgress; }
  void LoadDogAgeFromSavedDog(DogAge age, float progress, std::optional<float> newEndOfLifeModifier = {},
                              std::optional<float> newLifeExtension = {});
  void DebugSetDogAgeAndProgress(DogAge age, float progress);
  void DebugSetDogAgeProgress(float progress) { DebugSetDogAgeAndProgress(currentDogAge, progress); }

  /// Seconds; an ancient dog's age has the length of an adult's.
  static float GetDurationOfAge(DogAge age);
  /// How far the dog is through its life: a puppy 1/6, an adult 5/6.
  float GetDogAgeRatio() const { return float(currentDogAge) / float(DogAge::ANCIENT); }
  /// From 0 to 1 in the three hours after an ancient dog's natural end.
  float GetAncientPercentage() const;
  bool IsFullyGrown() const { return currentDogAge > DogAge::YOUNG_ADULT; }
  bool IsReadyForCocoon() const;
  void SetDogAgeProgressToCocoonable();
  bool DidDogHatchFromEgg() const { return hatchedFromEgg; }
  void SetDogHatchedFromEgg(bool hatched) { hatchedFromEgg = hatched; }

  static std::string GetReadableNameForDogAge(DogAge age);
  static std::string GetReadableMinutesAlive(DogAge age, float progress);

  // --- the end of life (DoggyBrain.Death.cpp)

  /// Draws by how much this dog lives longer or shorter than others.
  void GenerateEndOfLifeModifier();
  float GetEndOfLifeModifier() const { return endOfLifeModifier; }
  float GetLifeExtension() const { return dogLifeExtension; }
  /// It also saves a dog that is just about to die of old age.
  void AddLifeExtension(float seconds);
  static float GetLifeExtensionForCore(CoreQuality quality);

  /// The dog dies as soon as it can, unless death is switched off or the tutorial runs.
  void PrepareToDie(DeathReason reason);
  bool DoesDogRequireDeath() const { return requiresDeath; }
  /// It bursts into food, and leaves its core.
  void Die(DeathReason reason);
  bool IsDead() const { return isDead; }
  DeathReason GetDeathReason() const { return deathReason; }
  void DisableDeath() { deathEnabled = false; }
  /// A dog that howls for this one, and will be offered its pieces.
  void RegisterWitness(uint64_t dogID);
  void MoveCameraToDog();
  void DebugSetCurrentMaxHungerTimeToRightBeforeWarning();

  // --- praise and scolding (DoggyBrain.Learning.cpp)

  /// Both concern what the dog does, or did within the last seconds, and what it has in its mouth.
  void OnDogPraised();
  void OnDogScolded();
  /// A behaviour tells when it begins, as its target may be gone by its end; and when it has ended.
  void StoreNewBehaviorTargetProperties(Ref<Object> target);
  void StoreBehaviorForReinforcement(const DogBehaviorBase& behavior);

  /// All from -0.95 to 0.95: by what share the dog likes it more than before it was taught anything.
  float GetReinforcementMultiplierForProperty(const std::string& key, FeelingTowardsTarget feeling) const {
    return reinforcement.MultiplierFor(key, feeling);
  }
  float GetReinforcementMultiplierForTarget(Ref<Object> target, FeelingTowardsTarget feeling) const;
  float GetReinforcementMultiplierForBehavior(const DogBehaviorBase& behavior) const;
  float GetReinforcementMultiplierForBehaviorTargetCombo(const DogBehaviorBase& behavior, Ref<Object> target) const;
  /// Empty for most keys.
  static std::string GetReadableNameForProperty(const std::string& key);

  // --- opinions of other dogs, formed at the first encounter and kept for life

  void GenerateDogOpinion(Ref<Object> otherDog);
  /// Any part of a dog stands for the dog; all else is NEUTRAL.
  Opinion GetFeelingTowardsTarget(Ref<Object> target) const;
  void OnInteractedWithByDog(Ref<Object> otherDog, FeelingTowardsTarget interaction);
  const std::map<uint64_t, Opinion>& GetDogOpinions() const { return dogOpinions; }

  // --- the record

  SaveableDoggyBrain Save() const;
  void Load(const SaveableDoggyBrain& record);

  void EachFrame() override;

 private:
  const NeedBase* GetNeedForType(Need need) const;
  NeedBase* GetNeedForType(Need need) { return const_cast<NeedBase*>(std::as_const(*this).GetNeedForType(need)); }
  bool IsLow(const NeedBase& need, bool closeToFailure) const {
    return need.GetValue() <= (closeToFailure ? criticalNeedThreshold : needDistractionThreshold);
  }
  void SetNeedsLocked(bool locked);
  void DecayNeeds();
  void UpdateEmotionalVisuals();

  // urges
  enum class Urge { None, Unmet, Served };
  void CheckNeedDistractions();
  bool OfferBodilyUrge();
  Urge OfferNeed(Need need);
  float GetUrgeWeight(Need need) const;
  void OfferWhim(bool hasUnmetNeed);
  bool OfferCompanyChange();
  void CheckRoomBasedDistractions();

  // age and death
  void TickBrainAge();
  void CheckCocoonable();
  float GetNaturalEnd() const;
  void CheckDeathFromOldAge();
  void BecomeAncient();
  void CheckStarvation();
  bool ShowDeathNearPopup(const std::string& header, const std::string& body);
  Ref<Object> BurstIntoPieces(std::vector<Ref<Object>>& pieces);

  // learning
  /// What praise or scolding would be about.
  struct Deed {
    std::string key, readableNameTerm;
    FeelingTowardsTarget feeling = FeelingTowardsTarget::NONE;
    std::vector<std::string> properties;
    float age = 0;  // seconds
  };
  void UpdateBehaviorReinforcementTimers();
  void ReinforceLastValidBehavior(float value);
  void ReinforceProperty(const std::string& key, float value, const std::string& readableName);

  // Needs change by these amounts a second. In an ancient dog the first two drift towards their second value.
  float hungerDecay = -0.0018f, ancientHungerDecay = -0.001f, energyDecay = -0.0017f, ancientEnergyDecay = -0.0034f;
  float boredomDecay = -0.0015f, moodRecovery = 0.0005f;
  float hungerStressCutoff = 0.1f, hungerStressDecayRate = 0.01f;  // such hunger hurts
  float boredomFromHoldingObjectRate = 0.005f, stuckStress = -0.025f;
  float needDistractionThreshold = 0.5f, secondaryNeedDistractionThreshold = 0.5f, criticalNeedThreshold = 0.33f;

  float barfMax = 1, barfDecayRate = 0.014f, baseChokingChance = 0.01f;
  float needDistractionCheckTimer = 3, roomDistractionCheckRate = 3;  // seconds
  float personalityDistractionWeight = 0.1f, reinforcementDistractionWeight = 0.1f;
  // From how far a need is below its threshold (0 to 1) to the chance that a check makes the dog act on it.
  Curve foodObsessedHungerCurve, standardHungerCurve, foodAverseHungerCurve;
  Curve goofSleepWeightCurve, layaboutSleepWeightCurve, politeBoredomCurve, mischieviousBoredomCurve;

  // all seconds
  float endOfLifeModifierLow = -300, endOfLifeModifierHigh = 900, nearDeathOffset = 300;
  float hungryForDeathTime = 480, hungryForDeathWarningTime = 360;
  const InventoryItem *legItem = nullptr, *headItem = nullptr, *tailItem = nullptr, *bodyItem = nullptr;
  const InventoryItem* dogCoreItem = nullptr;
  Template dogDeathPopParticleEffect;
  std::string deathPop = "dog_death_pop";

  float praiseReinforcementValue = 2.5f, scoldReinforcementvalue = -2.5f;
  float praisedStress = 0.025f, scoldedStress = -0.05f, dogDislikeInteractionAnger = -0.05f;
  float reinforcementTimerForLastValidBehavior = 5;  // seconds for which a deed is remembered
  FIELDS(hungerDecay, ancientHungerDecay, energyDecay, ancientEnergyDecay, boredomDecay, moodRecovery,
         hungerStressCutoff, hungerStressDecayRate, boredomFromHoldingObjectRate, stuckStress, needDistractionThreshold,
         secondaryNeedDistractionThreshold, criticalNeedThreshold, barfMax, barfDecayRate, baseChokingChance,
         needDistractionCheckTimer, roomDistractionCheckRate, personalityDistractionWeight,
         reinforcementDistractionWeight, foodObsessedHungerCurve, standardHungerCurve, foodAverseHungerCurve,
         goofSleepWeightCurve, layaboutSleepWeightCurve, politeBoredomCurve, mischieviousBoredomCurve,
         endOfLifeModifierLow, endOfLifeModifierHigh, nearDeathOffset, hungryForDeathTime, hungryForDeathWarningTime,
         legItem, headItem, tailItem, bodyItem, dogCoreItem, dogDeathPopParticleEffect, deathPop,
         praiseReinforcementValue, scoldReinforcementvalue, praisedStress, scoldedStress, dogDislikeInteractionAnger,
         reinforcementTimerForLastValidBehavior)

  Ref<DogAI> aiRef;
  Ref<MouthController> mouthRef;
  Ref<DogParticleController> particleRef;
  Ref<DogPoopController> poopRef;
  Ref<DogEggLayingController> eggRef;
  Ref<SleepBehavior> sleepRef;
  Ref<DogGutController> gutRef;

  bool initialized = false, isGhost = false, isDisplayDog = false, isAtHome = false;
  NeedBase hunger, stress, energy, anger, boredom;
  bool emotionParticlesLocked = false;
  Need moodOnFace = Need::None, moodInParticles = Need::None;  // anger or stress, while it shows
  int moodParticles = -1;

  float barfMeter = 0;
  float currentNeedDistractionCheckTimer = 0, currentRoomDistractionTimer = 0;  // seconds until the next checks

  DogAge currentDogAge = DogAge::PUPPY;
  float currentDogAgeProgress = 0, endOfLifeModifier = 0, dogLifeExtension = 0, currentMaxHungerTime = 0;
  float timeStarving = 0;  // also where dogs do not die
  bool hatchedFromEgg = false, deathEnabled = true, isDead = false, requiresDeath = false;
  bool hasShownNearDeathPopup = false, hasShownHungerPainsPopup = false;
  DeathReason deathReason = DeathReason::NONE;
  std::vector<uint64_t> witnesses;

  Reinforcement reinforcement;
  std::optional<Deed> lastDeed;
  std::vector<std::string> currentBehaviorCachedTargetProperties;
  std::map<uint64_t, Opinion> dogOpinions;
};
