#pragma once
#include "dog/mind/brain/DeathReason.h"
#include "dog/mind/distractions/DistractionBase.h"

// Stand-in: the dog lets out its knell and dies, but the player is not told before.
class DistractionDie : public DistractionBase {
 public:
  DistractionDie(DogAI& ai, float weight, DeathReason reason)
      : DistractionBase("Die", ai, weight, DistractionPriority::CRITICAL), deathReason(reason) {}
  void Update() override;

 private:
  bool Request() override { return RequestFirstOf(FixationType::DEATH_KNELL); }
  DeathReason deathReason;
};
