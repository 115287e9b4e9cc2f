#pragma once
#include <unordered_map>

#include "engine/resources/Resources.h"

/// All definitions of one kind that ship, each under its resource path. Only what was loaded can be found, so a path
/// from a saved game can name nothing else.
template <class Definition>
class Catalogue {
 public:
  void AddFolder(const std::string& folder) {
    for (const std::string& path : Resources::List(folder)) {
      const Definition* definition = Resources::Load<Definition>(path);
      if (!definition || !byPath.emplace(path, definition).second) continue;
      paths[definition] = path;
      all.push_back(definition);
    }
  }

  /// Folder by folder, and by name within each.
  const std::vector<const Definition*>& All() const { return all; }

  const Definition* At(const std::string& path) const {
    const auto found = byPath.find(path);
    return found != byPath.end() ? found->second : nullptr;
  }

  /// Empty for what is not in the catalogue.
  std::string PathOf(const Definition* definition) const {
    const auto found = paths.find(definition);
    return found != paths.end() ? found->second : "";
  }

 private:
  std::vector<const Definition*> all;
  std::unordered_map<std::string, const Definition*> byPath;
  std::unordered_map<const Definition*, std::string> paths;
};
