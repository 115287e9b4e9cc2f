#pragma once
#include "breeding/center/LitterRules.h"
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class DogDispensor;

/// One visit to the breeding centre: each cross replaces the litter in the pen by the next generation, and one pup goes
/// home in an egg. Nothing of it is saved.
class BreedingController : public Component {
 public:
  LitterRules rules;

  void BreedSelectedDogs(const SaveableDogGene& geneA, const SaveableDogGene& geneB, bool playSounds);
  void AddFinalEggToInventory(const SaveableDog& pup, const SaveableDog& initialDogA, const SaveableDog& initialDogB);
  /// Without a trace; also the pups that are still on their way.
  void RemoveLitter();

  float GetStability() const { return currentStability; }
  int GetGeneration() const { return currentGeneration; }
  /// The pups that have arrived.
  int GetLitterSize() const { return lastLitterSize; }

  Signal<> crossBegun, litterComplete;

  void Begin() override;

 private:
  Routine BreedRoutine(SaveableDogGene geneA, SaveableDogGene geneB);
  void OnDogSpawned(Ref<Object> dog);
  void Scatter(Object& dog) const;

  Ref<DogDispensor> dispensorRef;
  Template destroyDogParticles;
  Vector3 scatterSpeed{10, 2, 4};  // the most along each axis, in metres a second
  std::string poofInSound = "breedingCenter_poofIn", poofOutSound = "breedingCenter_poofOut";
  float currentStability = 1;
  int currentGeneration = 0, lastLitterSize = 0;
  int dogsToSpawnCurrent = 0;  // still awaited
  FIELDS(rules, dispensorRef, destroyDogParticles, scatterSpeed, poofInSound, poofOutSound, currentStability,
         currentGeneration, lastLitterSize)

  Running breedRoutine;
};
