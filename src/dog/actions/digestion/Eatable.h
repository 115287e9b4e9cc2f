#pragma once
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "gut_garden/flora/GutFloraResource.h"
#include "persistence/records/WorldRecords.h"

/// Something that dogs eat bite by bite, several at once if they like. While it lies about, it tempts greedy dogs.
class Eatable : public Component {
 public:
  int bitesTotal = 5;
  float hungerGivenPerBite = 0.25f;
  Template particleObj{"Particles/crumbs"}, lastBiteParticleObj{"Particles/lastCrumbs"};
  std::vector<Color> associatedColors;  // of its crumbs
  std::vector<const GutFloraResource*> gutFloraTypes, boostedGutFloraTypes;
  bool isPoop = false;

  /// Makes it whole: for one that was added to an object in the world, once it has its values.
  void ManualAwaken() { bitesCurrent = bitesTotal; }
  bool CanBite() const { return bitesCurrent > 0; }
  int GetBitesLeft() const { return bitesCurrent; }
  void SetBitesLeft(int bites) { bitesCurrent = bites; }

  // --- Who eats it says so. It goes when the last of them is done and nothing is left.

  void AssignDog(Ref<Object> newDog);
  void ReleaseDog(Ref<Object> dogToRelease);

  /// A ghost's bite only makes crumbs.
  void RequestBite(Ref<Object> dog, int activeMouthIndex, bool fromGhost);
  void RequestParticleBurst(Ref<Object> dog, int activeMouthIndex) const;
  virtual void OnBiteTaken(Ref<Object> dog);
  Color GetRandomColor() const;

  /// What one bite brings into a gut, every entry of both lists being equally likely. It may be nothing.
  struct Flora {
    const GutFloraResource* species = nullptr;
    bool isBoosted = false;
  };
  Flora DrawFlora() const;

  SaveableEatable Save() const { return {bitesCurrent}; }
  void Load(const SaveableEatable& record) { bitesCurrent = std::clamp(record.bitesLeft, 0, bitesTotal); }

  void Created() override { ManualAwaken(); }
  void EachFrame() override;

 protected:
  std::string biteSFX = "food_bite", lastBiteSFX = "food_bite_last";
  float stolenFoodAnger = -0.25f;                            // of a dog whose enemy takes the last bite
  float foodDistractionChance = 0.1f, distractionTimer = 5;  // how much it tempts, every so many seconds
  FIELDS(bitesTotal, hungerGivenPerBite, particleObj, lastBiteParticleObj, associatedColors, gutFloraTypes,
         boostedGutFloraTypes, isPoop, biteSFX, lastBiteSFX, stolenFoodAnger, foodDistractionChance, distractionTimer)

 private:
  void DisappointOthers(Object& eater) const;

  int bitesCurrent = 0;
  std::vector<Ref<Object>> eatingDogs;
  float currentDistractionTimer = 0;
};
