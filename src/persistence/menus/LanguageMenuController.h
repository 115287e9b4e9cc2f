#pragma once
#include "persistence/settings/GameSettings.h"

class KitPiece;

/// The panel with a button for each language. All texts change at once.
class LanguageMenuController : public Component {
 public:
  void SetLanguage(Language language);

  void Created() override;
  void Enabled() override { Mark(GameSettings::GetStoredGameLanguage()); }

 private:
  void Mark(Language language);

  struct Entry {
    Language language = Language::ENGLISH;
    Ref<KitPiece> button;
    FIELDS(language, button)
  };
  std::vector<Entry> allButtons;
  FIELDS(allButtons)
};
