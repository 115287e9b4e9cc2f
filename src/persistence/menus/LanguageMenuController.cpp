/*
 * Lets the player pick a language by button. A click applies the language, then marks the button
 * that belongs to it and clears the mark on the others.
 */
#include "persistence/menus/LanguageMenuController.h"

#include "presentation/kit/KitPiece.h"

COMPONENT(LanguageMenuController)

void LanguageMenuController::Created() {
  for (const Entry& entry : allButtons) entry.button->OnClick([this, chosen = entry.language] { SetLanguage(chosen); });
}

void LanguageMenuController::SetLanguage(Language language) {
  GameSettings::ApplyGameLanguage(language, true);
  Mark(language);
}

void LanguageMenuController::Mark(Language language) {
  for (const Entry& entry : allButtons) entry.button->isSelected = entry.language == language;
}
