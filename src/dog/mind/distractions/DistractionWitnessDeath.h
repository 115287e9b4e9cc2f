#pragma once
#include "dog/mind/distractions/DistractionBase.h"

class DoggyBrain;

/// The dog howls for a dying one, waits a little for what is left of it, and eats that piece by piece.
class DistractionWitnessDeath : public DistractionBase {
 public:
  DistractionWitnessDeath(DogAI& ai, float weight, Ref<DoggyBrain> dyingDogBrain)
      : DistractionBase("WitnessDeath", ai, weight, DistractionPriority::WITNESS_DEATH), dyingDogBrain(dyingDogBrain) {}
  void RegisterPartsToEat(const std::vector<Ref<Object>>& parts) { partsToEat = parts; }
  void Update() override;

 private:
  bool Request() override;
  void TryToHowl();
  void ConsumeDogParts();

  Ref<DoggyBrain> dyingDogBrain;
  bool hasHowled = false;
  float afterHowlTimer = 5;                            // seconds that it still waits for the pieces
  std::optional<std::vector<Ref<Object>>> partsToEat;  // none until the death
};
