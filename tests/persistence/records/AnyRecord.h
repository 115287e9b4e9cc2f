#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Random.h"

/// Fills a described value with whatever it can hold, so that no member is forgotten.
inline void FillWithAnything(const Type& type, void* value, Random& random, int depth = 0) {
  const auto Put = [&]<class T>(T some) { *static_cast<T*>(value) = some; };
  switch (type.kind) {
    using enum Type::Kind;
    case Bool: return Put(random.Chance(0.5f));
    case Byte: return Put(uint8_t(random.Next()));
    case Int32: return Put(int(random.Next()));
    case Int64: return Put(int64_t(random.Next()));
    case UInt64: return Put(random.Next());
    case Float: return Put(random.Between(-1000, 1000));
    case Text: {
      std::string text = random.Chance(0.5f) ? "Wölfi 狗 \"" : "";
      text.append(random.Whole(0, 200), char(random.Whole('A', 'Z')));
      return Put(text);
    }
    case Enumeration: return Put((*type.values)[random.Whole(0, int(type.values->size()))].value);
    case Optional:
    case List:
      // Few entries further down: pieces of the scene can hold each other for ever.
      type.resize(value, type.kind == Optional ? random.Chance(0.8f) : random.Whole(0, depth < 12 ? 4 : 1));
      for (size_t i = 0; i < type.count(value); ++i)
        FillWithAnything(type.element(), type.at(value, i), random, depth + 1);
      return;
    case Record:
      for (const Field& field : type.fields) FillWithAnything(field.type(), field.In(value), random, depth + 1);
      if (type.name.ends_with('>')) {  // a dictionary has as many values as keys
        const Field &keys = type.fields[0], &values = type.fields[1];
        values.type().resize(values.In(value), keys.type().count(keys.In(value)));
      }
      return;
    case Link: return;
  }
}

template <class Record>
Record AnyRecord(uint64_t seed) {
  Record record;
  Random random(seed);
  FillWithAnything(TypeOf<Record>(), &record, random);
  return record;
}
