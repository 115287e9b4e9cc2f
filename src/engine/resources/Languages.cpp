#include "engine/resources/Languages.h"

#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"

using Texts = std::unordered_map<std::string, std::string>;

static std::string current = "english";

static const Texts& TextsOf(const std::string& language) {
  static std::unordered_map<std::string, Texts> loaded;
  const auto [entry, isNew] = loaded.try_emplace(language);
  if (!isNew) return entry->second;
  if (const Data* data = Resources::Json("languages/" + language))
    for (const Data& text : data->items) entry->second[text.name] = text.text;
  return entry->second;
}

std::optional<std::string> Languages::Text(const std::string& key) {
  const Texts& texts = TextsOf(current);
  const auto found = texts.find(key);
  return found == texts.end() ? std::nullopt : std::optional(found->second);
}

std::string Languages::AllTexts() {
  std::string all;
  if (!Resources::Find("languages/" + current + ".json")) return all;
  for (const auto& [key, text] : TextsOf(current)) all += text;
  return all;
}

const std::string& Languages::Current() {
  return current;
}

void Languages::SetCurrent(const std::string& name) {
  if (name == current) return;
  if (!Resources::Find("languages/" + name + ".json")) return Log::Error("There is no language \"" + name + "\".");
  current = name;
  changed();
}

std::vector<std::string> Languages::Names() {
  std::vector<std::string> names;
  for (const std::string& path : Resources::List("languages")) names.push_back(path.substr(path.find('/') + 1));
  return names;
}
