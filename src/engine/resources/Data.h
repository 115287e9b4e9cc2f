#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Fields.h"

/// A piece of a data file: JSON, with comments allowed, that remembers its lines.
struct Data {
  enum class Kind { None, Bool, Number, Text, List, Record };

  Kind kind = Kind::None;
  int line = 0;
  std::string name;         // of a record's member
  std::string text;         // of a text, a number or a truth value, as written
  std::vector<Data> items;  // of a list or record, in the order written

  /// The member of that name, or null.
  const Data* Find(std::string_view member) const;

  /// A list with nothing in it when the member is missing, for loops over optional lists.
  const std::vector<Data>& Items(std::string_view member) const;

  /// What is not valid JSON is logged with `file` and its line, and reads as nothing.
  static Data Parse(std::string_view json, const std::string& file);
  std::string ToJson(int indent = 0) const;
};

/// Puts data into C++ values. What is unknown or wrong is logged with its file and line and leaves the value as it was.
class DataReader {
 public:
  std::string file;
  Object* top = nullptr;           // where links start from
  bool skipsUnknown = false;       // stored records may hold members that the class no longer has
  std::string_view readElsewhere;  // a member that belongs to somebody else

  void Read(const Data& from, const Type& type, void* to) const;
  void Complain(const Data& where, const std::string& what) const;

 private:
  void ReadRecord(const Data& from, const Type& type, void* to) const;
};

/// A described value as data: every field, with its exact name, in the order described. Links are written as seen from
/// `top`.
Data ToData(const Type& type, const void* value, const Object* top = nullptr);

/// After a copy was read from the data of an original, with the original still there: see Type::takeOverLink.
void TakeOverLinks(const Type& type, void* copy, const void* original);

/// A record as JSON text and back. Any struct with FIELDS will do.
template <class Record>
std::string ToJson(const Record& record) {
  return ToData(TypeOf<Record>(), &record).ToJson();
}
template <class Record>
Record FromJson(std::string_view text, const std::string& file = "record") {
  Record record;
  const DataReader reader{.file = file, .skipsUnknown = true};
  reader.Read(Data::Parse(text, reader.file), TypeOf<Record>(), &record);
  return record;
}
