// Growing up: each young age ends in a cocoon.
#include "dog/mind/brain/DoggyBrain.h"
#include "breeding/cocoon/CocoonController.h"
#include "persistence/clock/PauseController.h"
#include "presentation/terms/Terms.h"
#include "progression/tutorial/TutorialController.h"

float DoggyBrain::GetDurationOfAge(DogAge age) {
  switch (age) {
    case DogAge::PUPPY: return 300;
    case DogAge::CHILD:
    case DogAge::TEEN:
    case DogAge::YOUNG_ADULT: return 600;
    case DogAge::ADULT:
    case DogAge::ANCIENT: return 2100;
    default: return 0;
  }
}

void DoggyBrain::LoadDogAgeFromSavedDog(DogAge age, float progress, std::optional<float> newEndOfLifeModifier,
                                        std::optional<float> newLifeExtension) {
  currentDogAge = age;
  currentDogAgeProgress = progress;
  endOfLifeModifier = newEndOfLifeModifier.value_or(endOfLifeModifier);
  dogLifeExtension = newLifeExtension.value_or(dogLifeExtension);
  CheckCocoonable();
}

void DoggyBrain::DebugSetDogAgeAndProgress(DogAge age, float progress) {
  LoadDogAgeFromSavedDog(age, progress);
  CheckDeathFromOldAge();
}

void DoggyBrain::TickBrainAge() {
  if (isGhost || !isAtHome || PauseController::IsGamePaused()) return;
  currentDogAgeProgress += FrameSeconds();
  CheckCocoonable();
  CheckDeathFromOldAge();
}

bool DoggyBrain::IsReadyForCocoon() const {
  return !isGhost && !IsFullyGrown() && currentDogAgeProgress >= GetDurationOfAge(currentDogAge);
}

void DoggyBrain::SetDogAgeProgressToCocoonable() {
  LoadDogAgeFromSavedDog(currentDogAge, GetDurationOfAge(currentDogAge));
}

void DoggyBrain::CheckCocoonable() {
  if (isDisplayDog || !IsReadyForCocoon()) return;
  if (TutorialController::IsTutorialActive() && !TutorialController::CanTickDogBrainAge()) return;
  const Ref<CocoonController> cocoon = object->Get<CocoonController>();
  if (!cocoon) return;
  currentDogAgeProgress = GetDurationOfAge(currentDogAge);
  cocoon->SetReadyForCocoon();
}

float DoggyBrain::GetAncientPercentage() const {
  static constexpr float ancientMax = 10800;
  if (currentDogAge != DogAge::ANCIENT) return 0;
  return std::clamp((currentDogAgeProgress - GetNaturalEnd()) / ancientMax, 0.f, 1.f);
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

std::string DoggyBrain::GetReadableMinutesAlive(DogAge age, float progress) {
  float seconds = age < DogAge::ADULT ? std::min(progress, GetDurationOfAge(age)) : progress;
  for (const DogAge young : {DogAge::PUPPY, DogAge::CHILD, DogAge::TEEN, DogAge::YOUNG_ADULT})
    if (young < age) seconds += GetDurationOfAge(young);
  const int minutes = int(seconds / 60);
  if (minutes == 1) return ScriptLocalization::GUI::GUI_STRG_MIN();
  return FillPlaceholder(ScriptLocalization::GUI::GUI_STRG_MINS(), std::to_string(minutes));
}
