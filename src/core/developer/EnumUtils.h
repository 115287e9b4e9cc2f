#pragma once
#include "core/util/ListUtil.h"
#include "engine/base/Names.h"

struct EnumUtils {
  /// In ascending order.
  template <class Enum>
  static std::vector<Enum> GetValues() {
    std::vector<Enum> values;
    for (const NamedValue& entry : NamesOf<Enum>()) values.push_back(Enum(entry.value));
    return values;
  }
  template <class Enum>
  static int GetNumValues() {
    return int(NamesOf<Enum>().size());
  }
  template <class Enum>
  static Enum GetRandomElement(Random& random) {
    return ListUtil::GetRandomElement(GetValues<Enum>(), random);
  }
};
