#include "engine/base/Fields.h"

#include <algorithm>

void Type::Add(Field field) {
  fields.push_back(field);
}

template const Type& TypeOf<bool>();
template const Type& TypeOf<int>();
template const Type& TypeOf<float>();
template const Type& TypeOf<std::string>();

/// Reads "... values = {Mood::CALM, Mood::ANGRY, (Mood)2}; ...", or "... values = <Mood::CALM, Mood::ANGRY>]" of
/// another compiler. What has no name is printed with a cast.
std::vector<NamedValue> ReadPrintedValues(std::string_view printed, int first) {
  std::vector<NamedValue> names;
  printed = printed.substr(printed.find("values = ") + 10);
  for (int value = first; !printed.empty() && printed[0] != ';' && printed[0] != ']'; ++value) {
    std::string_view entry = printed.substr(0, printed.find_first_of(",}>"));
    printed.remove_prefix(std::min(printed.size(), entry.size() + (printed[entry.size()] == ',' ? 2 : 1)));
    if (entry[0] != '(') names.push_back({std::string(entry.substr(entry.rfind(':') + 1)), value});
  }
  return names;
}
