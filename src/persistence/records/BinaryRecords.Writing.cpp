/*
 * Writes a record and all it holds as one stream. Write queues the root and works until the queue
 * is empty; records and lists met on the way are written as references and queued in turn. The
 * numbers from lastId tie references to objects, and classes remembers which object first
 * described a type, so that later ones just point to it. The queue holds pointers into the
 * caller's record, which must not change until Write returns.
 */
#include <deque>
#include <unordered_map>

#include "persistence/records/BinaryFormat.h"
#include "persistence/records/BinaryRecords.h"

namespace {

constexpr int library = 1;  // the number of the game's library; objects have the numbers after it

/// How a class describes one of its members.
struct MemberType {
  BinaryMember kind;
  BinaryPrimitive primitive = BinaryPrimitive::None;
  std::string className = {};
};

MemberType Describe(const Type& type) {
  using enum Type::Kind;
  if (const BinaryPrimitive primitive = PrimitiveOf(type); primitive != BinaryPrimitive::None)
    return {BinaryMember::Primitive, primitive};
  if (type.kind == Text) return {BinaryMember::String};
  if (type.kind == Record || type.kind == Enumeration) return {BinaryMember::Class, {}, BinaryName(type)};
  if (type.kind == List && type.element().kind == Byte) return {BinaryMember::PrimitiveArray, BinaryPrimitive::Byte};
  // Null can stand for an absent text or record, so these are described as if they were not
  // optional. An optional number has no such null and goes on to be a Nullable.
  if (type.kind == Optional && PrimitiveOf(type.element()) == BinaryPrimitive::None) return Describe(type.element());
  return {BinaryMember::SystemClass, {}, BinaryName(type)};
}

/// The array that holds the entries of a list.
MemberType DescribeArray(const Type& element) {
  MemberType type = Describe(element);
  if (type.kind == BinaryMember::Primitive) type.kind = BinaryMember::PrimitiveArray;
  if (type.kind == BinaryMember::String) type.kind = BinaryMember::StringArray;
  // A list of SaveableGutFlora thus has an array of the class SaveableGutFlora[].
  if (!type.className.empty()) type.className += "[]";
  return type;
}

class RecordWriter {
 public:
  std::string bytes;

  void Write(const Type& type, const void* record) {
    // Numbers start after that of the library, so the root becomes object 2.
    Put(BinaryRecord::Header, Refer(type, record), -1, 1, 0);
    Put(BinaryRecord::Library, library);
    PutText(gameLibrary);
    // Writing an object can queue more, so this ends once the last one has brought nothing new.
    for (; !waiting.empty(); waiting.pop_front()) {
      const Object object = waiting.front();
      if (object.type->kind == Type::Kind::List) PutList(object);
      else PutRecord(object);
    }
    Put(BinaryRecord::End);
  }

 private:
  struct Object {
    int id;
    const Type* type;
    const void* value;
  };
  using Members = std::vector<std::pair<std::string_view, MemberType>>;

  /// Objects are written one after the other, not inside each other, however deep the tree is.
  int Refer(const Type& type, const void* value) {
    waiting.push_back({++lastId, &type, value});
    return lastId;
  }

  void PutValue(const Type& type, const void* value) {
    using enum Type::Kind;
    if (type.kind == Record || type.kind == List) return Put(BinaryRecord::Reference, Refer(type, value));
    if (type.kind == Text) {
      // Texts stand in place and are not queued, but they still use up a number.
      Put(BinaryRecord::ObjectString, ++lastId);
      return PutText(*static_cast<const std::string*>(value));
    }
    if (type.kind == Optional) {
      if (!type.count(value)) return Put(BinaryRecord::Null);
      const BinaryPrimitive primitive = PrimitiveOf(type.element());
      // Says which number follows, since the description of a Nullable doesn't.
      if (primitive != BinaryPrimitive::None) Put(BinaryRecord::PrimitiveTyped, primitive);
      return PutValue(type.element(), type.at(const_cast<void*>(value), 0));
    }
    // There is no return here on purpose: the object has value__ as its single member, and the
    // line below writes that number.
    if (type.kind == Enumeration)
      PutClass({++lastId, &type, value}, [] { return Members{{"value__", Describe(TypeOf<int>())}}; });
    PutBytes(value, type.size);
  }

  void PutRecord(const Object& object) {
    PutClass(object, [&] {
      Members members;
      for (const Field& field : object.type->fields) members.push_back({field.name, Describe(field.type())});
      return members;
    });
    // The values must follow in the order in which the members were described.
    for (const Field& field : object.type->fields) PutValue(field.type(), field.In(object.value));
  }

  void PutList(const Object& list) {
    const Type& element = list.type->element();
    const auto count = int(list.type->count(list.value));
    const auto At = [&](int i) { return list.type->at(const_cast<void*>(list.value), i); };
    if (element.kind == Type::Kind::Byte) {  // no list, but a plain array
      // The array takes the number of the list itself, because the reference written earlier
      // already points to it.
      Put(BinaryRecord::ArrayPrimitive, list.id, count, BinaryPrimitive::Byte);
      return PutBytes(count ? At(0) : nullptr, count);
    }
    const int array = ++lastId;
    PutClass(list, [&] {
      const MemberType number = Describe(TypeOf<int>());
      return Members{{"_items", DescribeArray(element)}, {"_size", number}, {"_version", number}};
    });
    // The three values of the list, in the order of its members: _items, _size and _version. The
    // array follows at once under the number reserved above.
    Put(BinaryRecord::Reference, array, count, 0);

    const MemberType type = Describe(element);
    if (type.kind == BinaryMember::Primitive) Put(BinaryRecord::ArrayPrimitive, array, count, type.primitive);
    else if (type.kind == BinaryMember::String) Put(BinaryRecord::ArrayString, array, count);
    else {
      // Has to be a single byte, as Put writes each argument in its own size; the 1 after it, the
      // number of dimensions, is an int.
      const uint8_t inOneRow = 0;
      Put(BinaryRecord::Array, array, inOneRow, 1, count, type.kind);
      PutDetails(type);
    }
    for (int i = 0; i < count; ++i) PutValue(element, At(i));
  }

  /// Begins an object. The first one of a class describes its members.
  void PutClass(const Object& object, auto&& describe) {
    // Later objects of the type name the first one's number and skip the description, so describe
    // is called once for each type.
    const auto [known, isNew] = classes.try_emplace(object.type, object.id);
    if (!isNew) return Put(BinaryRecord::ClassWithId, object.id, known->second);
    const bool isOurs = object.type->kind != Type::Kind::List;
    Put(isOurs ? BinaryRecord::ClassWithMembersAndTypes : BinaryRecord::SystemClassWithMembersAndTypes, object.id);
    PutText(BinaryName(*object.type));
    const Members members = describe();
    Put(int(members.size()));
    // The format wants all names, then all kinds, then all details, hence three loops.
    for (const auto& [name, type] : members) PutText(name);
    for (const auto& [name, type] : members) Put(type.kind);
    for (const auto& [name, type] : members) PutDetails(type);
    if (isOurs) Put(library);
  }

  void PutDetails(const MemberType& type) {
    if (type.primitive != BinaryPrimitive::None) Put(type.primitive);
    if (!type.className.empty()) PutText(type.className);
    if (type.kind == BinaryMember::Class) Put(library);
  }

  void PutText(std::string_view text) {
    size_t length = text.size();
    // Seven bits go out at a time, lowest first, and 128 marks that more follow: a length of 300
    // becomes 172, then 2.
    for (; length > 127; length >>= 7) Put(uint8_t(length | 128));
    Put(uint8_t(length));
    PutBytes(text.data(), text.size());
  }
  template <class... Values>
  void Put(const Values&... values) {
    (PutBytes(&values, sizeof values), ...);
  }
  void PutBytes(const void* from, size_t count) { bytes.append(static_cast<const char*>(from), count); }

  std::deque<Object> waiting;
  std::unordered_map<const Type*, int> classes;  // the first object of each
  int lastId = library;
};

}  // namespace

std::string ToBinary(const Type& type, const void* record) {
  RecordWriter writer;
  writer.Write(type, record);
  // A member of a local is not moved by itself on return; without this the whole stream would be
  // copied.
  return std::move(writer.bytes);
}
