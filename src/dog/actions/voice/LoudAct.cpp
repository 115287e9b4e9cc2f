/*
 * Remembers the dogs that are near when an act begins, and gives each a small chance to hear it in
 * every frame.
 */
#include "dog/actions/voice/LoudAct.h"

#include "dog/body/head/MouthController.h"

void LoudAct::RaiseVoice() {
  mouthRef->DropObject();
  nearbyDogs = MindLink::DogsNear(*object);
}

void LoudAct::MakeNoise() {
  std::erase_if(nearbyDogs, [](const Ref<Object>& dog) { return !dog; });
  // The loop runs over a copy, so a change to nearbyDogs while a dog reacts cannot upset it.
  for (const Ref<Object>& dog : std::vector(nearbyDogs))
    if (dog && Dice().Chance(wakeupChance)) MindLink(*dog).HearLoudNoise(*object);
}
