/*
 * Connects the toggles and the lifespan field of the panel to the static game settings. Options
 * pairs each toggle with a reference to its setting, so loading and storing run over the same
 * list. SaveOnClose then has the save manager write them, or reports failure if there is none.
 */
#include "persistence/menus/GameplayOptionsMenuController.h"

#include <charconv>

#include "engine/canvas/Button.h"
#include "engine/canvas/InputField.h"
#include "persistence/settings/GameSettings.h"

COMPONENT(GameplayOptionsMenuController)

static std::optional<int> WholeNumberIn(const std::string& text) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The number must fill the whole text: "12a", an empty text and a number too big for an int all
  // give nothing.
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

std::array<GameplayOptionsMenuController::Option, 4> GameplayOptionsMenuController::Options() const {
  return {{{dogDeathToggle, GameSettings::dogDeathEnabled},
           {passiveModeToggle, GameSettings::passiveModeEnabled},
           {ghostAutoSpawnToggle, GameSettings::ghostAutoSpawnEnabled},
           {cappedGeneticsToggle, GameSettings::cappedGenetics}}};
}

void GameplayOptionsMenuController::LoadSettings() {
  // Set silently, because OnToggled reads all toggles and would store those not loaded yet.
  for (const Option& option : Options()) option.toggle->SetSilently(option.value);
  ShowLifespan();
}

void GameplayOptionsMenuController::OnToggled() {
  for (const Option& option : Options()) option.value = option.toggle->IsOn();
}

void GameplayOptionsMenuController::ShowLifespan() {
  dogLifespanInputField->SetSilently(std::to_string(GameSettings::GetAverageAdultDogLifespanInMinutes()));
}

void GameplayOptionsMenuController::ApplyLifespan() {
  // What cannot be read becomes 0, and the next test refuses it along with the negatives.
  const int minutes = WholeNumberIn(dogLifespanInputField->Text()).value_or(0);
  if (minutes > 0) GameSettings::SetAverageAdultDogLifespanInMinutes(minutes);
  ShowLifespan();
}

void GameplayOptionsMenuController::ResetLifespan() {
  GameSettings::UseDefaultAdultDogLifespanInMinutes();
  ShowLifespan();
}

Routine GameplayOptionsMenuController::SaveOnClose(SaveFinishedCallback callback) {
  co_await EndOfFrame();
  const Ref<SaveLoadManager> saves = SaveLoadManager::Current();
  if (saves) saves->SaveGameplaySettings(callback);
  else callback(false);
}
