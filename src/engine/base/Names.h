#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Names of enumeration values at run time, both ways, without a list written by hand. The compiler prints a template's
// arguments by name; we let it print every value from -1 to 254 once and read the names from there.

struct NamedValue {
  std::string name;
  int value;
};

template <class Enum, Enum... values>
constexpr std::string_view PrintedValues() {
  return __PRETTY_FUNCTION__;  // "... values = {Mood::CALM, Mood::ANGRY, (Mood)2, ...}; ..."
}

std::vector<NamedValue> ReadPrintedValues(std::string_view printed, int first);

template <class Enum, int... i>
std::vector<NamedValue> ReadNames(std::integer_sequence<int, i...>) {
  return ReadPrintedValues(PrintedValues<Enum, static_cast<Enum>(i - 1)...>(), -1);
}

/// All values of an enumeration with their names, in ascending order.
template <class Enum>
const std::vector<NamedValue>& NamesOf() {
  static_assert(sizeof(Enum) == 4, "Described enumerations are 32 bits wide, as in save files.");
  static const std::vector<NamedValue> names = ReadNames<Enum>(std::make_integer_sequence<int, 256>());
  return names;
}

/// "CALM" for Mood::CALM; the number for a value without a name.
template <class Enum>
std::string NameOf(Enum value) {
  for (const NamedValue& entry : NamesOf<Enum>())
    if (entry.value == static_cast<int>(value)) return entry.name;
  return std::to_string(static_cast<int>(value));
}

/// Mood::CALM for "CALM"; nothing for an unknown name.
template <class Enum>
std::optional<Enum> ValueOf(std::string_view name) {
  for (const NamedValue& entry : NamesOf<Enum>())
    if (entry.name == name) return static_cast<Enum>(entry.value);
  return std::nullopt;
}
