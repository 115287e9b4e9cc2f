/*
 * Turns a binary stream of object records into a graph of nodes, in one pass that the constructor
 * starts. ReadRecord makes a node for each object, text or array; ReadObject and ReadArray fill it
 * and come back to ReadRecord through ReadItems for what is nested. References keep only an
 * object's number until the last record is read, because they may point ahead; ReadAll then puts
 * pointers in their place. Names, texts and number arrays stay views into the bytes. Input that
 * does not fit ends in Damage.
 */
#include "persistence/records/ObjectGraph.h"

#include <climits>
#include <cstring>
#include <unordered_map>

using Item = ObjectGraph::Item;
using Node = ObjectGraph::Node;
using enum BinaryPrimitive;

static constexpr int deepest = 200;  // objects written inside each other

/// The size of a value in the stream; 0 for those that differ in length.
static size_t SizeOf(BinaryPrimitive primitive) {
  static constexpr size_t sizes[] = {0, 1, 1, 0, 0, 0, 8, 2, 4, 8, 1, 4, 8, 8, 2, 4, 8};
  if (primitive == None || primitive > UInt64) throw Damage("there is no such kind of number");
  return sizes[size_t(primitive)];
}

template <class T>
static T Load(const char* bytes) {
  T value;
  std::memcpy(&value, bytes, sizeof value);
  return value;
}

static Item Decode(BinaryPrimitive primitive, const char* bytes) {
  const auto Bits = [&]() -> uint64_t {
    switch (primitive) {
      case Boolean:
      case Byte: return Load<uint8_t>(bytes);
      // Signed types widen with their sign: an SByte of -2 becomes 0xFFFFFFFFFFFFFFFE, which a
      // cast to int64_t turns back into -2.
      case SByte: return Load<int8_t>(bytes);
      case Int16: return Load<int16_t>(bytes);
      case UInt16: return Load<uint16_t>(bytes);
      case Int32: return Load<int32_t>(bytes);
      case UInt32: return Load<uint32_t>(bytes);
      // Widened to double, so that a reader of the bits can treat Single and Double alike.
      case Single: return std::bit_cast<uint64_t>(double(Load<float>(bytes)));
      default: return Load<uint64_t>(bytes);
    }
  };
  return {.primitive = primitive, .bits = Bits()};
}

// Works only for arrays whose entries have a fixed size, and does not check `place`, which must be
// from 0 to count - 1. Entry 3 of an Int32 array starts at byte 12.
Item Node::Entry(int place) const {
  Item item = Decode(primitive, text.data() + place * SizeOf(primitive));
  item.place = place;
  return item;
}

const Item* Node::Find(std::string_view member) const {
  for (const Item& item : items)
    if (type && type->members[item.place].name == member) return &item;
  return nullptr;
}

class GraphReader {
 public:
  GraphReader(ObjectGraph& graph, std::string_view bytes, const ObjectGraph::Known& known)
      : graph(graph), left(bytes), known(known) {}

  void Read() {
    const size_t length = left.size();
    try {
      ReadAll();
    } catch (const Damage& damage) {
      throw Damage(std::string(damage.what()) + " (byte " + std::to_string(length - left.size()) + ")");
    }
  }

 private:
  /// What one record says in the place of a member or entry.
  struct Found {
    Item item;
    int nulls = 0;  // it stands for so many members or entries that are null
    bool isEnd = false;
  };

  void ReadAll() {
    if (Take<BinaryRecord>() != BinaryRecord::Header) throw Damage("it begins like something else");
    const int root = Take<int>();
    Take<int>();  // only messages between programs use this number
    if (Take<int>() != 1 || Take<int>() != 0) throw Damage("it has another version");
    while (!ReadRecord().isEnd) continue;

    // Objects may refer to later ones.
    for (Node& node : graph.nodes)
      for (Item& item : node.items)
        if (item.primitive == None && !item.node) item.node = &Find(int(item.bits));
    graph.root = &Find(root);
  }

  Found ReadRecord() {
    BinaryRecord kind;
    while ((kind = Take<BinaryRecord>()) == BinaryRecord::Library) {
      Take<int>();
      TakeText();
    }
    using enum BinaryRecord;
    switch (kind) {
      case End: return {.isEnd = true};
      case Null: return {.nulls = 1};
      case NullMultiple256: return TakeNulls<uint8_t>();
      case NullMultiple: return TakeNulls<int>();
      case PrimitiveTyped: return {TakePrimitive(Take<BinaryPrimitive>())};
      // The number waits in `bits`; having neither a primitive type nor a node marks the item as
      // still open for ReadAll.
      case Reference: return {{.bits = uint64_t(Take<int>())}};
      default: break;
    }
    // A deque does not move its elements when it grows at the end, so this reference and the
    // pointers in items stay valid while nested records add nodes.
    Node& node = graph.nodes.emplace_back();
    // Entered before the content is read, so that a nested object can already name this one as the
    // source of its class.
    nodes[Take<int>()] = &node;
    switch (kind) {
      case ObjectString:
        node.text = TakeText();
        node.isText = true;
        break;
      case ClassWithId:
        node.type = Find(Take<int>()).type;
        if (!node.type) throw Damage("an object has no class");
        ReadObject(node);
        break;
      case SystemClassWithMembers:
      case ClassWithMembers:
      case SystemClassWithMembersAndTypes:
      case ClassWithMembersAndTypes:
        node.type = &ReadClass(kind == SystemClassWithMembersAndTypes || kind == ClassWithMembersAndTypes);
        if (kind == ClassWithMembers || kind == ClassWithMembersAndTypes) Take<int>();  // its library
        ReadObject(node);
        break;
      case Array: {
        // Read on a line of its own because C++ does not fix the order in which arguments are
        // evaluated, while the stream does fix its own.
        const int count = ReadShape();
        ReadArray(node, count, ReadType(Take<BinaryMember>()));
        break;
      }
      case ArrayPrimitive: {
        const int count = Take<int>();
        ReadArray(node, count, Take<BinaryPrimitive>());
        break;
      }
      case ArrayObject:
      case ArrayString: ReadArray(node, Take<int>(), BinaryPrimitive::None); break;
      default: throw Damage("there is no such kind of record");
    }
    return {{.node = &node}};
  }

  template <class Count>
  Found TakeNulls() {
    const int count = Take<Count>();
    // ReadItems would take a count of 0 for a real item, and a negative one would move it
    // backwards.
    if (count < 1) throw Damage("a row of nothing has an impossible length");
    return {.nulls = count};
  }

  const ObjectGraph::Class& ReadClass(bool hasTypes) {
    ObjectGraph::Class& type = graph.classes.emplace_back();
    type.name = TakeText();
    // Keeps "List" of "List`1[[...]]"; a name without such a mark stays whole.
    type.name = type.name.substr(0, type.name.find_first_of("`["));
    const int count = Take<int>();
    // Each name takes at least one byte, so a larger count is impossible and must not reach
    // resize.
    if (count < 0 || size_t(count) > left.size()) throw Damage("a class has too many members");
    type.members.resize(count);
    for (auto& member : type.members) {
      member.name = TakeText();
      if (!hasTypes && known) member.primitive = known(type.name, member.name);
    }
    if (!hasTypes) return type;
    const std::string_view kinds = Take(count);
    for (int i = 0; i < count; ++i) type.members[i].primitive = ReadType(BinaryMember(kinds[i]));
    return type;
  }

  /// Reads the rest of a type's description; None for all that is not primitive.
  BinaryPrimitive ReadType(BinaryMember kind) {
    if (kind > BinaryMember::PrimitiveArray) throw Damage("there is no such kind of member");
    if (kind == BinaryMember::SystemClass || kind == BinaryMember::Class) TakeText();
    if (kind == BinaryMember::Class) Take<int>();  // its library
    const bool isPrimitive = kind == BinaryMember::Primitive;
    // An array of primitives also names its entry type here. That byte must be taken to keep the
    // place in the stream, but the member itself comes as a record, hence None.
    const auto primitive = isPrimitive || kind == BinaryMember::PrimitiveArray ? Take<BinaryPrimitive>() : None;
    if (isPrimitive) SizeOf(primitive);  // throws for an unknown one
    return isPrimitive ? primitive : None;
  }

  /// The number of entries of an array with any number of dimensions.
  int ReadShape() {
    const auto shape = Take<uint8_t>();  // from 3 on, each dimension has a first index
    const int dimensions = Take<int>();
    if (dimensions < 1 || dimensions > 32) throw Damage("an array has an impossible shape");
    int64_t count = 1;
    for (int i = 0; i < dimensions; ++i) {
      const int length = Take<int>();
      // Before each step count is at most INT_MAX, so the product still fits into 64 bits. Lengths
      // of 3 and 4 give 12 entries.
      count *= length;
      if (length < 0 || count > INT_MAX) throw Damage("an array has an impossible length");
    }
    if (shape > 2) Take(dimensions * sizeof(int));
    return int(count);
  }

  void ReadArray(Node& node, int count, BinaryPrimitive primitive) {
    if (count < 0) throw Damage("an array has an impossible length");
    if (primitive == None) return ReadItems(node, count, [](int) { return None; });
    // Entries of a fixed size stay in the stream and are decoded by Entry when asked for. Those of
    // varying length are only read past, so the node's count stays 0.
    if (const size_t size = SizeOf(primitive)) {
      node.text = Take(count * size);
      node.primitive = primitive;
      node.count = count;
    } else
      while (count--) TakePrimitive(primitive);
  }

  void ReadObject(Node& node) {
    ReadItems(node, int(node.type->members.size()), [&](int i) { return node.type->members[i].primitive; });
  }

  void ReadItems(Node& node, int count, auto&& primitiveAt) {
    if (++depth > deepest) throw Damage("too many objects stand inside each other");
    for (int place = 0; place < count;) {
      const BinaryPrimitive primitive = primitiveAt(place);
      Found found;
      if (primitive == None) found = ReadRecord();
      else found.item = TakePrimitive(primitive);
      // A run of nulls must end within the object: with 5 members and place 2, three nulls fill it
      // and four are refused.
      if (found.isEnd || found.nulls > count - place) throw Damage("an object is incomplete");
      found.item.place = place;
      if (found.nulls) place += found.nulls;
      else {
        node.items.push_back(found.item);
        ++place;
      }
    }
    --depth;
  }

  std::string_view Take(size_t count) {
    if (count > left.size()) throw Damage("it ends too early");
    const std::string_view taken = left.substr(0, count);
    left.remove_prefix(count);
    return taken;
  }
  template <class T>
  T Take() {
    return Load<T>(Take(sizeof(T)).data());
  }
  std::string_view TakeText() {
    size_t length = 0;
    // Seven bits of the length stand in each byte, lowest first, and the high bit says that
    // another follows. The bytes 172 and 2 give 44 + (2 << 7) = 300. Five bytes are the most.
    for (int shift = 0, byte = 128; byte & 128; shift += 7) {
      if (shift > 28) throw Damage("a text has an impossible length");
      byte = Take<uint8_t>();
      length |= size_t(byte & 127) << shift;
    }
    return Take(length);
  }
  // Decimals are stored as text and letters as UTF-8; both are only skipped, so their bits stay 0.
  // A first byte of 0xE2 begins with three ones, so two more bytes are taken.
  Item TakePrimitive(BinaryPrimitive primitive) {
    if (const size_t size = SizeOf(primitive)) return Decode(primitive, Take(size).data());
    if (primitive == Decimal) TakeText();
    else  // a letter in UTF-8, whose first byte tells how many follow
      for (int more = std::countl_one(Take<uint8_t>()); more > 1; --more) Take<uint8_t>();
    return {.primitive = primitive};
  }

  const Node& Find(int id) const {
    const auto found = nodes.find(id);
    if (found == nodes.end()) throw Damage("object " + std::to_string(id) + " is missing");
    return *found->second;
  }

  ObjectGraph& graph;
  std::string_view left;
  const ObjectGraph::Known& known;
  std::unordered_map<int, const Node*> nodes;
  int depth = 0;
};

ObjectGraph::ObjectGraph(std::string_view bytes, const Known& known) {
  GraphReader(*this, bytes, known).Read();
}
