/*
 * Fills a record from a stream of stored objects. ObjectGraph turns the bytes into nodes and asks
 * KnownRecords for the number types that the stream leaves open. RecordReader then walks down from
 * the root node with the expected Type beside it and writes each value straight into its field. A
 * value that doesn't fit is counted in leftOut and the walk goes on, while a thrown Damage ends
 * it, and ReadBinary turns that into false.
 */
#include <algorithm>
#include <cfloat>
#include <climits>
#include <cmath>
#include <cstring>
#include <map>

#include "engine/base/Log.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/records/ObjectGraph.h"

using Item = ObjectGraph::Item;
using Node = ObjectGraph::Node;

static constexpr int deepestRecord = 200;  // records inside each other; one that holds itself gets there, too

namespace {

std::string_view Stem(const Type& record) {
  return record.name.substr(0, record.name.find('<'));
}

/// The records that can stand anywhere in a file.
class KnownRecords {
 public:
  explicit KnownRecords(const Type& root) { Add(root); }

  /// Whether an object of that class may stand where `wanted` is expected.
  bool Fits(std::string_view name, const Type& wanted) const {
    if (name == Stem(wanted)) return true;
    // The fields of a derived record end with those of its base.
    const auto known = records.find(name);
    // The size is compared first, because the next step counts back from the end. With a base of
    // a, b and a derived record of x, a, b, the last two names match and the object fits. Only
    // names are compared; values of another type fail later, one by one.
    if (known == records.end() || known->second->fields.size() < wanted.fields.size()) return false;
    return std::ranges::equal(known->second->fields.end() - wanted.fields.size(), known->second->fields.end(),
                              wanted.fields.begin(), wanted.fields.end(), {}, &Field::name, &Field::name);
  }

  /// Objects need not say what numbers they hold.
  BinaryPrimitive PrimitiveIn(std::string_view name, std::string_view member) const {
    // These names belong to .NET's own enumerations and lists, which are not among the known
    // records.
    if (member == "value__" || member == "_size" || member == "_version") return BinaryPrimitive::Int32;
    const auto known = records.find(name);
    if (known == records.end()) return BinaryPrimitive::None;
    const auto field = std::ranges::find(known->second->fields, member, &Field::name);
    return field == known->second->fields.end() ? BinaryPrimitive::None : PrimitiveOf(field->type());
  }

 private:
  void Add(const Type& type) {
    if (type.element) Add(type.element());
    // A record met before ends the walk, so a type that contains itself through a list doesn't
    // recurse forever.
    if (type.kind != Type::Kind::Record || !records.try_emplace(Stem(type), &type).second) return;
    for (const Field& field : type.fields) Add(field.type());
  }

  std::map<std::string_view, const Type*> records;
};

// Truth values count as numbers here, too.
bool IsNumber(const Type& type) {
  return type.kind == Type::Kind::Enumeration || PrimitiveOf(type) != BinaryPrimitive::None;
}

/// What a record holds when its file says nothing about it. Records inside it stay as they were made.
void Clear(const Type& type, void* value) {
  // The defaults of a new record are wiped: a SaveableDog whose file doesn't mention
  // canStillLayEggs gets false, though a new one starts with true.
  if (IsNumber(type)) std::memset(value, 0, type.size);
  else if (type.kind == Type::Kind::Text) static_cast<std::string*>(value)->clear();
  else if (type.element) type.resize(value, 0);
}

template <class Number>
bool ReadWhole(const Item& item, void* to) {
  using enum BinaryPrimitive;
  static constexpr BinaryPrimitive whole[] = {Int32, UInt64, Byte, Int64, UInt32, Int16, UInt16, SByte};
  if (!std::ranges::count(whole, item.primitive)) return false;
  // All but UInt64 are compared as signed, which needs negative numbers to be sign-extended in
  // bits. An Int32 of 300 or -1 is refused for a byte, and the target stays untouched. The largest
  // UInt64 is refused for an int64_t, where a signed view would let it pass as -1.
  const bool fits =
      item.primitive == UInt64 ? std::in_range<Number>(item.bits) : std::in_range<Number>(int64_t(item.bits));
  if (fits) *static_cast<Number*>(to) = Number(item.bits);
  return fits;
}

class RecordReader {
 public:
  RecordReader(const KnownRecords& known, size_t budget) : known(known), budget(budget) {}

  int leftOut = 0;  // impossible values

  /// False when the item cannot be of that type.
  bool Read(Item item, const Type& type, void* to) {
    // A number may stand in an object of its own, as enumerations do.
    if (IsNumber(type) && item.node && item.node->type && item.node->items.size() == 1) item = item.node->items[0];

    using enum Type::Kind;
    switch (type.kind) {
      case Bool:
        if (item.primitive != BinaryPrimitive::Boolean) return false;
        *static_cast<bool*>(to) = item.bits;
        return true;
      case Byte: return ReadWhole<uint8_t>(item, to);
      case Int32: return ReadWhole<int>(item, to);
      case Int64: return ReadWhole<int64_t>(item, to);
      case UInt64: return ReadWhole<uint64_t>(item, to);
      case Float: {
        // The bits are those of a double even when the stream held a Single.
        const auto number = std::bit_cast<double>(item.bits);
        const bool isReal = item.primitive == BinaryPrimitive::Single || item.primitive == BinaryPrimitive::Double;
        // Written as a negation so that NaN, for which every comparison is false, is refused along
        // with infinities and doubles beyond the range of float.
        if (!isReal || !(std::abs(number) <= FLT_MAX)) return false;
        *static_cast<float*>(to) = float(number);
        return true;
      }
      case Enumeration: {
        int number = 0;
        if (!ReadWhole<int>(item, &number) || !std::ranges::count(*type.values, number, &NamedValue::value))
          return false;
        // Copies the size of an int, so an enumeration with described fields must be stored as
        // one.
        std::memcpy(to, &number, sizeof number);
        return true;
      }
      case Text:
        if (!item.node || !item.node->isText) return false;
        Spend(item.node->text.size());
        static_cast<std::string*>(to)->assign(item.node->text);
        return true;
      case Optional:
        // The value is made first, since Read needs a place to write to, and is removed again if
        // nothing valid came.
        type.resize(to, 1);
        if (Read(item, type.element(), type.at(to, 0))) return true;
        type.resize(to, 0);
        return false;
      case List: return ReadList(item, type, to);
      case Record: return ReadRecord(item, type, to);
      case Link: break;
    }
    return false;
  }

 private:
  bool ReadRecord(const Item& item, const Type& type, void* to) {
    if (!item.node || !item.node->type || !known.Fits(item.node->type->name, type)) return false;
    if (++depth > deepestRecord) throw Damage("its records hold each other without end");
    Spend(item.node->items.size());
    // Done before any value is read, so that nothing the record held earlier survives.
    for (const Field& field : type.fields) Clear(field.type(), field.In(to));
    if (type.name.ends_with('>')) ReadPairs(*item.node, type, to);
    else
      for (const Item& value : item.node->items) {
        const std::string_view name = item.node->type->members[value.place].name;
        // A field that has moved is found by name instead. When x, a, b is read as a, b, the value
        // a has place 1, where the record has b, so the search finds it at 0. The name x is not
        // found and is passed over without being counted.
        const bool isInPlace = size_t(value.place) < type.fields.size() && type.fields[value.place].name == name;
        const auto field = isInPlace ? type.fields.begin() + value.place  // as in all our own files
                                     : std::ranges::find(type.fields, name, &Field::name);
        if (field != type.fields.end()) leftOut += !Read(value, field->type(), field->In(to));
      }
    --depth;
    return true;
  }

  /// The array of a list, and how many of its entries are in use.
  std::pair<const Node*, int> FindArray(const Item& item) {
    const Node* node = item.node;
    // Stands for the whole array when no list around it gives a size.
    int count = INT_MAX;
    if (node && node->type) {
      Spend(node->items.size());
      if (const Item* size = node->Find("_size")) ReadWhole<int>(*size, &count);
      const Item* items = node->Find("_items");
      node = items ? items->node : nullptr;
    }
    const bool isArray = node && !node->type && !node->isText;
    return {isArray ? node : nullptr, count};
  }

  /// The entries that are not null.
  static std::vector<Item> Entries(const Node& array, int count) {
    std::vector<Item> entries;
    for (int i = 0; i < std::min(count, array.count); ++i) entries.push_back(array.Entry(i));
    for (const Item& item : array.items) {
      // Relies on items being in ascending order of place. Places can have gaps where nulls were:
      // with places 0 and 2 and a count of 2, only the first is taken.
      if (item.place >= count) break;
      entries.push_back(item);
    }
    return entries;
  }

  bool ReadList(const Item& item, const Type& type, void* to) {
    const auto [array, count] = FindArray(item);
    if (!array) return false;
    const Type& element = type.element();
    // Bytes lie in the text of the node in one piece and are copied at once. A negative count is
    // clamped to 0, and an empty list has no entry 0 to copy to.
    if (element.kind == Type::Kind::Byte && array->primitive == BinaryPrimitive::Byte) {
      const size_t size = std::clamp(count, 0, array->count);
      Spend(size);
      type.resize(to, size);
      if (size) std::memcpy(type.at(to, 0), array->text.data(), size);
      return true;
    }
    const std::vector<Item> entries = Entries(*array, count);
    // Paid before the resize, so that an oversized list is refused before it takes memory.
    Spend(entries.size() * element.size);
    type.resize(to, entries.size());
    size_t kept = 0;
    for (const Item& entry : entries) {
      const bool isRead = Read(entry, element, type.at(to, kept));
      leftOut += !isRead;
      // An entry that fails leaves its slot to the next one, unless it is a number: floats 1, NaN,
      // 3 keep three places, while three texts with a bad one in the middle end as two.
      // Enumerations close up as texts do, since PrimitiveOf gives None for them.
      kept += isRead || PrimitiveOf(element) != BinaryPrimitive::None;  // the places of numbers have a meaning
    }
    type.resize(to, kept);
    return true;
  }

  /// A dictionary: two lists, in which only keys that have a value count.
  void ReadPairs(const Node& node, const Type& type, void* to) {
    std::vector<Item> found[2];
    // The first field must be the keys and the second the values. If either list can't be found,
    // its side stays empty and no pair results.
    for (int i : {0, 1})
      if (const Item* list = node.Find(type.fields[i].name))
        if (const auto [array, count] = FindArray(*list); array) found[i] = Entries(*array, count);

    const Type &keys = type.fields[0].type(), &values = type.fields[1].type();
    void *keysTo = type.fields[0].In(to), *valuesTo = type.fields[1].In(to);
    const auto Resize = [&](size_t count) {
      keys.resize(keysTo, count);
      values.resize(valuesTo, count);
    };
    // No more pairs than this can come out, as each needs a key and a value of its own.
    const size_t most = std::min(found[0].size(), found[1].size());
    Spend(most * (keys.element().size + values.element().size));
    Resize(most);
    size_t kept = 0;
    auto value = found[1].begin();
    // Both sides are walked in step by place. With keys at 0, 1, 2 and values at 0, 2, key 1 meets
    // the value at 2 and is dropped and counted; key 2 then matches, and two pairs remain. If a
    // key is read but its value fails, the next pair overwrites that key.
    for (const Item& key : found[0]) {
      while (value != found[1].end() && value->place < key.place) ++value;
      const bool isPair = value != found[1].end() && value->place == key.place &&
                          Read(key, keys.element(), keys.at(keysTo, kept)) &&
                          Read(*value, values.element(), values.at(valuesTo, kept));
      kept += isPair;
      leftOut += !isPair;
    }
    Resize(kept);
  }

  /// A few bytes can refer to a large object again and again. So memory and time are limited.
  void Spend(size_t bytes) {
    // Compared before subtracting, because an unsigned budget would wrap around instead of going
    // below zero.
    if (bytes > budget) throw Damage("it unfolds to far more than it holds");
    budget -= bytes;
  }

  const KnownRecords& known;
  size_t budget;
  int depth = 0;
};

}  // namespace

bool ReadBinary(std::string_view bytes, const std::string& file, const Type& type, void* record) {
  const KnownRecords known(type);
  // The allowance grows with the file: 10,000 bytes may unfold to 1,048,576 + 320,000 = 1,368,576.
  RecordReader reader(known, (1 << 20) + 32 * bytes.size());
  try {
    const ObjectGraph graph(bytes, [&](auto name, auto member) { return known.PrimitiveIn(name, member); });
    if (!reader.Read({.node = &graph.Root()}, type, record)) throw Damage("it holds something else");
  } catch (const Damage& damage) {
    Log::Error(file + " cannot be read as a " + std::string(type.name) + ": " + damage.what() + ".");
    // The record may be partly filled by now, so the caller has to drop it, as FromBinary does.
    return false;
  }
  if (reader.leftOut)
    Log::Warning(file + " holds impossible values, which are left out: " + std::to_string(reader.leftOut) + ".");
  return true;
}
