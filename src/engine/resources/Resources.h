#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/resources/Data.h"

/// The files that ship with the game, by resource path: "Items/Ball" is Items/Ball.json in one of the roots.
/// Paths that come from outside (records, pasted text) are looked up in what is loaded, never handed to this class.
class Resources {
 public:
  /// Searched in this order. A path found in an earlier root hides the same path in a later one.
  /// At first the folder "data" and the one with what the build made from recipes.
  static std::vector<std::filesystem::path> roots;

  /// Where that file is, with its extension; nothing when no root has it.
  static std::optional<std::filesystem::path> Find(const std::string& file);

  /// A whole file. What is missing is logged and reads as nothing.
  static std::optional<std::string> ReadFile(const std::string& file);

  /// The resource paths of all files with that extension directly in a folder, without the extension, sorted by name.
  static std::vector<std::string> List(const std::string& folder, const std::string& extension = ".json");

  /// A JSON file by its path, read once; null when it is missing or broken, which is logged once.
  static const Data* Json(const std::string& path);

  /// A record read from a JSON file, the same one for everybody; null when the file is missing.
  template <class Record>
  static const Record* Load(const std::string& path) {
    const auto [entry, isNew] = loaded<Record>.try_emplace(path);
    const Data* data = isNew ? Json(path) : nullptr;
    if (data) {
      entry->second = std::make_unique<Record>();
      DataReader{.file = path + ".json"}.Read(*data, TypeOf<Record>(), entry->second.get());
    }
    return entry->second.get();
  }

  /// The path that a record was loaded from; empty for any other.
  template <class Record>
  static std::string PathOf(const Record* record) {
    for (const auto& [path, known] : loaded<Record>)
      if (record && known.get() == record) return path;
    return "";
  }

  /// All records of a folder, sorted by name.
  template <class Record>
  static std::vector<const Record*> LoadAll(const std::string& folder) {
    std::vector<const Record*> all;
    for (const std::string& path : List(folder))
      if (const Record* record = Load<Record>(path)) all.push_back(record);
    return all;
  }

 private:
  template <class Record>
  static inline std::map<std::string, std::unique_ptr<Record>> loaded;
};

/// In data, a field like `const InventoryItem* item` is the resource path of a record.
template <class Record>
struct LinkText<const Record*> {
  static std::string Read(const Record*& record, const std::string& path, Object*) {
    record = path.empty() ? nullptr : Resources::Load<Record>(path);
    return record || path.empty() ? "" : "there is no \"" + path + "\".";
  }
  static std::string Write(const Record* const& record, const Object*) { return Resources::PathOf(record); }
};
