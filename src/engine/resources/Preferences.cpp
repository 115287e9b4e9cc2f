#include "engine/resources/Preferences.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/resources/Data.h"
#include "engine/resources/PrivateFiles.h"

static const std::string file = "preferences.json";

/// What the file holds, read anew when the private folder has changed.
static Data& Stored() {
  static Data stored;
  static std::optional<std::filesystem::path> readFrom;
  if (readFrom == PrivateFiles::folder) return stored;
  stored = {};
  try {
    if (PrivateFiles::Exists(file)) stored = Data::Parse(PrivateFiles::Read(file), file);
  } catch (const FileError& problem) {
    Log::Error(problem.what());
  }
  stored.kind = Data::Kind::Record;
  readFrom = PrivateFiles::folder;
  return stored;
}

template <class Value>
static Value Get(const std::string& name, Value value, Data::Kind kind) {
  const Data* found = Stored().Find(name);
  if (found && found->kind == kind) DataReader{.file = file}.Read(*found, TypeOf<Value>(), &value);
  return value;
}

static void Change(const std::string& name, const Type& type, const void* value) {
  std::vector<Data>& items = Stored().items;
  std::erase_if(items, [&](const Data& item) { return item.name == name; });
  if (value) {
    items.push_back(ToData(type, value));
    items.back().name = name;
  }
  try {
    PrivateFiles::Write(file, Stored().ToJson());
  } catch (const FileError& problem) {
    Log::Error(problem.what());
  }
}

int Preferences::Whole(const std::string& name, int byDefault) {
  return Get(name, byDefault, Data::Kind::Number);
}
float Preferences::Number(const std::string& name, float byDefault) {
  return Get(name, byDefault, Data::Kind::Number);
}
std::string Preferences::Text(const std::string& name, const std::string& byDefault) {
  return Get(name, byDefault, Data::Kind::Text);
}

void Preferences::Set(const std::string& name, int value) {
  Change(name, TypeOf<int>(), &value);
}
void Preferences::Set(const std::string& name, float value) {
  if (!std::isfinite(value)) return Log::Error("The preference \"" + name + "\" should be a number.");
  Change(name, TypeOf<float>(), &value);
}
void Preferences::Set(const std::string& name, const std::string& value) {
  Change(name, TypeOf<std::string>(), &value);
}
void Preferences::Forget(const std::string& name) {
  Change(name, TypeOf<int>(), nullptr);
}
