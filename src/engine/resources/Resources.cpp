#include "engine/resources/Resources.h"

#include <fstream>
#include <iterator>
#include <set>

#include "engine/base/Log.h"

namespace files = std::filesystem;

std::optional<files::path> Resources::Find(const std::string& file) {
  for (const files::path& root : roots)
    if (std::error_code ignored; files::is_regular_file(root / file, ignored)) return root / file;
  return std::nullopt;
}

std::optional<std::string> Resources::ReadFile(const std::string& file) {
  const std::optional<files::path> path = Find(file);
  if (std::ifstream stream(path.value_or(""), std::ios::binary | std::ios::ate); stream) {
    std::string bytes(size_t(stream.tellg()), 0);
    stream.seekg(0).read(bytes.data(), std::streamsize(bytes.size()));
    return bytes;
  }
  Log::Error(file + ": there is no such file.");
  return std::nullopt;
}

std::vector<std::string> Resources::List(const std::string& folder, const std::string& extension) {
  std::set<std::string> names;
  for (const files::path& root : roots)
    for (std::error_code ignored; const auto& entry : files::directory_iterator(root / folder, ignored))
      if (entry.path().extension() == extension) names.insert(entry.path().stem().string());
  std::vector<std::string> paths;
  for (const std::string& name : names) paths.push_back(folder + "/" + name);
  return paths;
}

const Data* Resources::Json(const std::string& path) {
  static std::map<std::string, Data> loaded;
  const auto [entry, isNew] = loaded.try_emplace(path);
  if (isNew)
    if (const std::optional<std::string> text = ReadFile(path + ".json"))
      entry->second = Data::Parse(*text, path + ".json");
  return entry->second.kind == Data::Kind::None ? nullptr : &entry->second;
}
