/*
 * Stores a dog's needs, age and personality, and remembers a request that it die. Callers change
 * the needs through the Update methods and ask RequiresDeath; the inline methods only read or set
 * fields and start nothing themselves.
 */
#pragma once
#include "dog/mind/Need.h"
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
  // The amount is added to what is there, so a negative one lowers the need; no limit is applied
  // here.
  void UpdateHunger(float amount) { hunger += amount; }
  void UpdateStress(float amount) { stress += amount; }
  void UpdateBoredom(float amount) { boredom += amount; }
  void UpdateAnger(float amount) { anger += amount; }
  void UpdateEnergy(float amount) { energy += amount; }

  /// From 0 to 1.
  float GetPercentageValueForNeed(Need need) const;
  static std::string GetReadableNameForDogAge(DogAge age);

  void DebugSetDogAgeAndProgress(DogAge age, float progress) { currentAge = age, ageProgress = progress; }
  void DebugSetDogAgeProgress(float progress) { ageProgress = progress; }

  /// The dog dies as soon as it can.
  void PrepareToDie(DeathReason reason) { requiresDeath = true, deathReason = reason; }
  bool RequiresDeath() const { return requiresDeath; }

 private:
  float hunger = 0, stress = 0, boredom = 0, anger = 0, energy = 0;
  // Stays true once PrepareToDie has been called; a second call only replaces the reason.
  bool requiresDeath = false;
  DeathReason deathReason = DeathReason::NONE;
};
