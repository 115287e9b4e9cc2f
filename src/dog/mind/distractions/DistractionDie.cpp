#include "dog/mind/distractions/DistractionDie.h"

#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"

void DistractionDie::Update() {
  if (!ai.Brain().DoesDogRequireDeath()) {
    ai.ForceInterruptBehavior();
    return Done();
  }
  if (IsRunningBehavior()) return;
  Done();
  ai.Brain().Die(deathReason);
}
