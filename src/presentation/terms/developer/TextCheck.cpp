/*
 * Compares a language's texts with the English ones and with the keys in the code, and collects a
 * sentence for each fault. Both languages are read into maps first; then every known key is looked
 * up, and last every text is shaped to find letters without a font. The fonts are still set to the
 * checked language when it returns.
 */
#include "presentation/terms/developer/TextCheck.h"

#include <set>

#include "engine/resources/Resources.h"
#include "engine/text/Fonts.h"
#include "presentation/terms/Terms.h"

static const std::string master = "english";

/// Of two texts with one key the game shows the last.
static std::map<std::string, std::string> TextsOf(const std::string& language, std::vector<std::string>& faults) {
  // insert_or_assign overwrites the earlier text and returns false for it, which is how a repeated
  // key is noticed. A language without data gives an empty map, so every known key is then
  // reported.
  std::map<std::string, std::string> texts;
  if (const Data* data = Resources::Json("languages/" + language))
    for (const Data& text : data->items)
      if (!texts.insert_or_assign(text.name, text.text).second) faults.push_back("\"" + text.name + "\" stands twice.");
  return texts;
}

static auto PlaceholdersIn(const std::string& text) {
  // Only the numbers of brackets count, not the names: "[a] of [b]" gives 2 and 2, while a lost
  // bracket in "[a of [b]" gives 2 and 1.
  return std::pair(std::ranges::count(text, '['), std::ranges::count(text, ']'));
}

std::vector<std::string> CheckTexts(World& world, const std::string& language) {
  std::vector<std::string> faults;
  // Repeated keys in the English texts end up here and are not returned; they are reported when
  // English itself is checked.
  std::vector<std::string> ofMaster;
  const auto texts = TextsOf(language, faults), masters = TextsOf(master, ofMaster);
  // As a set, it has a key that is both in the code and in the English texts checked once.
  std::set<std::string> known(ScriptTerms::All().begin(), ScriptTerms::All().end());
  for (const auto& [key, text] : masters) known.insert(key);  // data files have texts of their own
  for (const std::string& key : known) {
    const auto text = texts.find(key), other = masters.find(key);
    if (text == texts.end() || text->second.empty()) faults.push_back("\"" + key + "\" has no text.");
    else if (other != masters.end() && PlaceholdersIn(text->second) != PlaceholdersIn(other->second))
      faults.push_back("\"" + key + "\" has other placeholders than \"" + other->second + "\".");
  }
  const auto time = texts.find(ScriptTerms::GUI::GUI_FILE_FORMATTEDTIME);
  for (const char* word : {"[hours]", "[minutes]"})  // the only placeholders that are told apart by their names
    if (time != texts.end() && time->second.find(word) == std::string::npos)
      faults.push_back("\"" + time->first + "\" lacks " + word);
  Fonts& fonts = world.Get<Fonts>();
  fonts.SetLanguage(language);
  for (const auto& [key, text] : texts) {
    if (!known.contains(key)) faults.push_back("\"" + key + "\" is no key.");
    for (const Fonts::Run& run : fonts.Shape(text, 0, text.size()))
      if (run.face < 0) faults.push_back("\"" + key + "\" has letters that no font has.");
  }
  return faults;
}
