#include "dog/mind/distractions/DistractionWitnessDeath.h"

#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"

bool DistractionWitnessDeath::Request() {
  if (!RequestFirstOf(FixationType::HOWL)) return false;
  if (dyingDogBrain) dyingDogBrain->RegisterWitness(ai.GetDogID());
  return true;
}
