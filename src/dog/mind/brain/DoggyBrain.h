#pragma once
#include "dog/mind/brain/DeathReason.h"
#include "dog/mind/brain/DogAge.h"
#include "dog/mind/brain/Need.h"
#include "engine/scene/Component.h"
#include "persistence/records/DogRecords.h"

/// A dog's needs, age and personality. So far it only keeps them.
class DoggyBrain : public Component {
 public:
  DogAge currentAge = DogAge::ADULT;
  float ageProgress = 0;  // seconds within this age
  SaveableDogPersonality personality;

  float GetCurrentHunger() const { return hunger; }
  float GetCurrentStress() const { return stress; }
  float GetCurrentBoredom() const { return boredom; }
  float GetCurrentAnger() const { return anger; }
  float GetCurrentEnergy() const { return energy; }
  void UpdateHunger(float amount) { hunger += amount; }
  void UpdateStress(float amount) { stress += amount; }
  void UpdateBoredom(float amount) { boredom += amount; }
  void UpdateAnger(float amount) { anger += amount; }
  void UpdateEnergy(float amount) { energy += amount; }

  /// From 0 to 1.
  float GetPercentageValueForNeed(Need need) const;
  /// How far the dog is through its life: a puppy 1/6, an adult 5/6.
  float GetDogAgeRatio() const { return float(currentAge) / float(DogAge::ANCIENT); }
  static std::string GetReadableNameForDogAge(DogAge age);
  static std::string GetReadableMinutesAlive(DogAge, float progress) { return std::to_string(int(progress / 60)); }
  DogAge GetCurrentDogAge() const { return currentAge; }
  float GetCurrentDogAgeProgress() const { return ageProgress; }
  Need GetCurrentNeed(bool /*closeToFailure*/) const { return Need::None; }
  bool IsGhost() const { return false; }
  bool IsReadyForCocoon() const { return false; }
  bool IsAngry() const { return GetPercentageValueForNeed(Need::Anger) <= secondaryNeedDistractionThreshold; }
  bool IsStressed() const { return GetPercentageValueForNeed(Need::Stress) <= secondaryNeedDistractionThreshold; }
  bool IsSleeping() const { return false; }

  /// The dog is complete, and its mood begins to show.
  void Initialize() { initialized = true; }
  bool IsInitialized() const { return initialized; }
  /// In each step of a walk that does not get anywhere.
  void OnStuck(float seconds) { UpdateStress(-0.025f * seconds); }

  void DebugSetDogAgeAndProgress(DogAge age, float progress) {
    currentAge = age;
    ageProgress = progress;
  }
  void DebugSetDogAgeProgress(float progress) { ageProgress = progress; }

  /// The dog dies as soon as it can.
  void PrepareToDie(DeathReason reason) {
    requiresDeath = true;
    deathReason = reason;
  }
  bool RequiresDeath() const { return requiresDeath; }

  SaveableDoggyBrain Save() const;
  void Load(const SaveableDoggyBrain& record);

 private:
  static constexpr float secondaryNeedDistractionThreshold = 0.5f;

  float hunger = 1, stress = 1, boredom = 1, anger = 1, energy = 1;  // 1: content
  bool initialized = false;
  bool requiresDeath = false;
  DeathReason deathReason = DeathReason::NONE;
};
