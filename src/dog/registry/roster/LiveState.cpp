#include "dog/registry/roster/LiveState.h"

#include "dog/actions/digestion/DogEggLayingController.h"
#include "dog/actions/digestion/DogPoopController.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "gut_garden/flora/DogGutController.h"

void TakeLiveState(Object& dog, SaveableDog& record, bool withGenome) {
  if (const auto gene = dog.Get<MasterDogGene>(); gene && withGenome) record.dogGene = gene->GetSaveableDogGene();
  if (const auto looks = dog.Get<DogLooks>()) {
    record.bodyPatternAlpha = looks->GetBodyPatternTextureAlpha();
    record.bodyPatternMetallic = looks->GetBodyPatternTextureMetallic();
    record.bodyPatternSmoothness = looks->GetBodyPatternTextureSmoothness();
    record.bodyPatternEmissionColor = looks->GetBodyPatternEmissionColor();
  }
  if (const auto brain = dog.Get<DoggyBrain>()) record.brain = brain->Save();
  if (const auto gut = dog.Get<DogGutController>()) record.gut = gut->Save();
  if (const auto bowels = dog.Get<DogPoopController>()) record.poop = bowels->Save();
  if (const auto eggs = dog.Get<DogEggLayingController>()) {
    record.canStillLayEggs = eggs->CanDogStillLayEggs();
    record.currentEggTimer = eggs->GetCurrentEggTimerValue();
    record.currentCapsuleTimer = eggs->GetCurrentCapsuleTimerValue();
  }
}

void GiveBackLiveState(Object& dog, const SaveableDog& record) {
  dog.name = "Dog: " + record.dogName;
  dog.Get<DogLooks>()->dogGene = record.dogGene;
  if (record.brain) dog.Get<DoggyBrain>()->Load(*record.brain);
  if (record.gut) dog.Get<DogGutController>()->Load(*record.gut);
  if (record.poop) dog.Get<DogPoopController>()->Load(*record.poop);
  DogEggLayingController& eggs = *dog.Get<DogEggLayingController>();
  eggs.SetCanLayEggs(record.canStillLayEggs);
  eggs.SetCurrentEggTimer(record.currentEggTimer);
  eggs.SetCurrentCapsuleTimer(record.currentCapsuleTimer);
}
