#pragma once
#include "dog/mind/distractions/DistractionBase.h"

class DoggyBrain;

// Stand-in: the dog howls for a dying one, but does not wait for its pieces.
class DistractionWitnessDeath : public DistractionBase {
 public:
  DistractionWitnessDeath(DogAI& ai, float weight, Ref<DoggyBrain> dyingDogBrain)
      : DistractionBase("WitnessDeath", ai, weight, DistractionPriority::WITNESS_DEATH), dyingDogBrain(dyingDogBrain) {}
  void RegisterPartsToEat(const std::vector<Ref<Object>>& /*parts*/) {}

 private:
  bool Request() override;
  Ref<DoggyBrain> dyingDogBrain;
};
