/*
 * Looks up texts by key, fills in their placeholders and lists the keys of all categories.
 */
#include "presentation/terms/Terms.h"

#include "engine/resources/Languages.h"

std::string TextOfTerm(const char* key) {
  return Languages::Text(key).value_or("");
}

std::string FillPlaceholder(const std::string& text, const std::string& value) {
  // In "Generation [number]" the brackets are at 11 and 18, so the value 3 gives "Generation 3".
  // Without a '[' the second search starts at npos and finds nothing either.
  const size_t from = text.find('['), to = text.find(']', from);
  return to == text.npos ? text : text.substr(0, from) + value + text.substr(to + 1);
}

const std::vector<std::string>& ScriptTerms::All() {
// The category is a string literal and # makes one of the term, so the two join into one key.
#define TERM_IN_LIST(category, term) category #term,
  static const std::vector<std::string> all = {
      GUI_TERMS(TERM_IN_LIST) Bindings_TERMS(TERM_IN_LIST) BehaviorsAndCommands_TERMS(TERM_IN_LIST)
          Flora_TERMS(TERM_IN_LIST) DogNames_TERMS(TERM_IN_LIST) Tutorial_TERMS(TERM_IN_LIST)
              InventoryItems_TERMS(TERM_IN_LIST) Genetics_TERMS(TERM_IN_LIST)
                  RoomCustomizationObjects_MISC_TERMS(TERM_IN_LIST)};
#undef TERM_IN_LIST
  return all;
}
