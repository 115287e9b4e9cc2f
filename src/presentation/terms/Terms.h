#pragma once
#include <string>
#include <vector>

#include "presentation/terms/TermList.h"

/// The text of a term in the player's language; empty when it has none.
std::string TextOfTerm(const char* key);

/// Puts a value in the place of a text's first placeholder: "Generation [number]". A text without one stays as it is.
std::string FillPlaceholder(const std::string& text, const std::string& value);

#define TERM_KEY(category, term) static constexpr const char* term = category #term;
#define TERM_TEXT(category, term)      \
  static std::string term() {          \
    return TextOfTerm(category #term); \
  }

/// The keys of all terms, by category.
struct ScriptTerms {
  struct GUI {
    GUI_TERMS(TERM_KEY)
  };
  struct Bindings {
    Bindings_TERMS(TERM_KEY)
  };
  struct BehaviorsAndCommands {
    BehaviorsAndCommands_TERMS(TERM_KEY)
  };
  struct Flora {
    Flora_TERMS(TERM_KEY)
  };
  struct DogNames {
    DogNames_TERMS(TERM_KEY)
  };
  struct Tutorial {
    Tutorial_TERMS(TERM_KEY)
  };
  struct InventoryItems {
    InventoryItems_TERMS(TERM_KEY)
  };
  struct Genetics {
    Genetics_TERMS(TERM_KEY)
  };
  struct RoomCustomizationObjects_MISC {
    RoomCustomizationObjects_MISC_TERMS(TERM_KEY)
  };

  static const std::vector<std::string>& All();
};

/// All texts that the player can read, by the same names: ScriptLocalization::GUI::GUI_LOADING(). Each call looks anew,
/// so that a change of the language shows.
struct ScriptLocalization {
  struct GUI {
    GUI_TERMS(TERM_TEXT)
  };
  struct Bindings {
    Bindings_TERMS(TERM_TEXT)
  };
  struct BehaviorsAndCommands {
    BehaviorsAndCommands_TERMS(TERM_TEXT)
  };
  struct Flora {
    Flora_TERMS(TERM_TEXT)
  };
  struct DogNames {
    DogNames_TERMS(TERM_TEXT)
  };
  struct Tutorial {
    Tutorial_TERMS(TERM_TEXT)
  };
  struct InventoryItems {
    InventoryItems_TERMS(TERM_TEXT)
  };
  struct Genetics {
    Genetics_TERMS(TERM_TEXT)
  };
  struct RoomCustomizationObjects_MISC {
    RoomCustomizationObjects_MISC_TERMS(TERM_TEXT)
  };
};

#undef TERM_KEY
#undef TERM_TEXT
