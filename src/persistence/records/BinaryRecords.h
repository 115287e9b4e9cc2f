#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Fields.h"

/// Any record with described fields in the binary object-graph format MS-NRBF, which the game's save files have.
std::string ToBinary(const Type& type, const void* record);

/// False for a stream that is damaged or holds another class, which is logged with the name of its file. Single values
/// that are impossible (not a number, not a member of their enumeration, of another type) are left out. What the stream
/// lacks is false, zero or empty, not what a new record has.
bool ReadBinary(std::string_view bytes, const std::string& file, const Type& type, void* record);

template <class Record>
std::string ToBinary(const Record& record) {
  return ToBinary(TypeOf<Record>(), &record);
}

template <class Record>
std::optional<Record> FromBinary(std::string_view bytes, const std::string& file = "record") {
  std::optional<Record> record(std::in_place);
  if (!ReadBinary(bytes, file, TypeOf<Record>(), &*record)) record.reset();
  return record;
}
