#include "dog/mind/brain/DoggyBrain.h"

#include "presentation/terms/Terms.h"

COMPONENT(DoggyBrain)

float DoggyBrain::GetPercentageValueForNeed(Need need) const {
  const float value = need == Need::Hunger    ? hunger
                      : need == Need::Stress  ? stress
                      : need == Need::Energy  ? energy
                      : need == Need::Anger   ? anger
                      : need == Need::Boredom ? boredom
                                              : 0;
  return std::clamp(value, 0.f, 1.f);
}

SaveableDoggyBrain DoggyBrain::Save() const {
  return {.anger = anger,
          .hunger = hunger,
          .energy = energy,
          .stress = stress,
          .boredom = boredom,
          .requiresDeath = requiresDeath,
          .deathReason = deathReason,
          .dogAge = currentAge,
          .dogAgeProgress = ageProgress,
          .personality = personality};
}

void DoggyBrain::Load(const SaveableDoggyBrain& record) {
  anger = record.anger;
  hunger = record.hunger;
  energy = record.energy;
  stress = record.stress;
  boredom = record.boredom;
  requiresDeath = record.requiresDeath;
  deathReason = record.deathReason;
  currentAge = record.dogAge;
  ageProgress = record.dogAgeProgress;
  personality = record.personality.value_or(personality);
}

std::string DoggyBrain::GetReadableNameForDogAge(DogAge age) {
  using Texts = ScriptLocalization::GUI;
  switch (age) {
    case DogAge::PUPPY: return Texts::GUI_AGE_PUPPY();
    case DogAge::CHILD: return Texts::GUI_AGE_JUV();
    case DogAge::TEEN: return Texts::GUI_AGE_TEEN();
    case DogAge::YOUNG_ADULT: return Texts::GUI_AGE_YOUNGAD();
    case DogAge::ADULT: return Texts::GUI_AGE_ADULT();
    case DogAge::ANCIENT: return Texts::GUI_AGE_ANCIENT();
    default: break;
  }
  Log::Error("No string found for specified age: " + NameOf(age));
  return Texts::GUI_AGE_AGELESS();
}
