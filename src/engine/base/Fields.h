#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Names.h"

// Fields are described once, by listing them below their declarations:
//
//   struct TimeOfDay {
//     int hour = 8;
//     float minute = 0;
//     FIELDS(hour, minute)
//   };
//
// Template data, save records and the developer panel all read this one list, in this order.

class Object;
struct Type;

/// One described field of a class.
struct Field {
  std::string_view name;
  size_t offset;
  const Type& (*type)();

  void* In(void* owner) const { return static_cast<char*>(owner) + offset; }
  const void* In(const void* owner) const { return static_cast<const char*>(owner) + offset; }
};

/// What data code needs to know about a C++ type to read, write and show its values.
struct Type {
  enum class Kind { Bool, Byte, Int32, Int64, UInt64, Float, Text, Enumeration, Link, List, Optional, Record };

  Kind kind;
  std::string_view name;
  size_t size = 0;  // of a value in memory, in bytes

  std::vector<Field> fields = {};                   // Record
  const std::vector<NamedValue>* values = nullptr;  // Enumeration

  const Type& (*element)() = nullptr;  // List; an Optional counts as a list of none or one
  size_t (*count)(const void* list) = nullptr;
  void (*resize)(void* list, size_t count) = nullptr;
  void* (*at)(void* list, size_t index) = nullptr;

  /// A Link is one text that is looked up from the template's top object. Reading answers what is wrong, if anything.
  std::string (*readLink)(void* link, const std::string& text, Object* top) = nullptr;
  std::string (*writeLink)(const void* link, const Object* top) = nullptr;
  /// For the copy of a living object: lets a link that was read from text name what the original's does, unless it
  /// already names a part of the copy.
  void (*takeOverLink)(void* copy, const void* original) = nullptr;

  void Add(Field field);
};

/// Specialise this, with a static Read and Write as in Type, for a C++ type that is written as a link. One that may
/// name a part of its own template needs TakeOver as well.
template <class T>
struct LinkText;

/// Reaches the field lists, which may be private. The FIELDS macros make it a friend.
struct FieldAccess {
  template <class T, class Visit>
  static void Fields(T& owner, Visit&& visit) {
    owner.T::EachField(visit);
  }
  template <class T, class Visit>
  static void Calls(T& owner, Visit&& visit) {
    owner.T::EachCall(visit);
  }
};

template <class T>
constexpr std::string_view TypeName() {
  std::string_view text = __PRETTY_FUNCTION__;
  text = text.substr(text.find("T = ") + 4);
  if (constexpr std::string_view local = "{anonymous}::"; text.starts_with(local)) text.remove_prefix(local.size());
  return text.substr(0, text.find_first_of(";]"));
}

/// The one description of a type, made when it is first asked for.
template <class T>
const Type& TypeOf();

template <class T>
concept IsLink = requires {
  &LinkText<T>::Read;
};
template <class T>
concept IsOptional = requires(T value) {
  value.has_value();
};
template <class T>
concept IsList = requires(T list) {
  list.resize(1);
};

template <class T>
Type DescribeLink() {
  Type type{Type::Kind::Link, TypeName<T>()};
  type.readLink = [](void* link, const std::string& text, Object* top) {
    return LinkText<T>::Read(*static_cast<T*>(link), text, top);
  };
  type.writeLink = [](const void* link, const Object* top) {
    return LinkText<T>::Write(*static_cast<const T*>(link), top);
  };
  type.takeOverLink = [](void* copy, const void* original) {
    T& to = *static_cast<T*>(copy);
    const T& from = *static_cast<const T*>(original);
    if constexpr (requires { LinkText<T>::TakeOver(to, from); }) LinkText<T>::TakeOver(to, from);
    else to = from;
  };
  return type;
}

template <class T>
Type DescribeOptional() {
  Type type{Type::Kind::Optional, TypeName<T>()};
  type.element = &TypeOf<typename T::value_type>;
  type.count = [](const void* value) { return size_t(static_cast<const T*>(value)->has_value()); };
  type.resize = [](void* value, size_t count) {
    if (count) static_cast<T*>(value)->emplace();
    else static_cast<T*>(value)->reset();
  };
  type.at = [](void* value, size_t) -> void* { return &**static_cast<T*>(value); };
  return type;
}

template <class T>
Type DescribeList() {
  static_assert(!std::is_same_v<T, std::vector<bool>>, "std::vector<bool> has no real elements; use std::deque<bool>.");
  Type type{Type::Kind::List, TypeName<T>()};
  type.element = &TypeOf<typename T::value_type>;
  type.count = [](const void* list) { return static_cast<const T*>(list)->size(); };
  type.resize = [](void* list, size_t count) { static_cast<T*>(list)->resize(count); };
  type.at = [](void* list, size_t index) -> void* { return &(*static_cast<T*>(list))[index]; };
  return type;
}

template <class T>
Type DescribeRecord() {
  Type type{Type::Kind::Record, TypeName<T>()};
  T sample;
  FieldAccess::Fields(sample, [&]<class Value>(std::string_view name, Value& value) {
    type.Add({name, size_t(reinterpret_cast<char*>(&value) - reinterpret_cast<char*>(&sample)), &TypeOf<Value>});
  });
  return type;
}

template <class T>
Type Describe() {
  using enum Type::Kind;
  if constexpr (std::is_same_v<T, bool>) return {Bool, "Boolean"};
  else if constexpr (std::is_same_v<T, uint8_t>) return {Byte, "Byte"};
  else if constexpr (std::is_same_v<T, int>) return {Int32, "Int32"};
  else if constexpr (std::is_same_v<T, int64_t>) return {Int64, "Int64"};
  else if constexpr (std::is_same_v<T, uint64_t>) return {UInt64, "UInt64"};
  else if constexpr (std::is_same_v<T, float>) return {Float, "Single"};
  else if constexpr (std::is_same_v<T, std::string>) return {Text, "String"};
  else if constexpr (std::is_enum_v<T>) return {.kind = Enumeration, .name = TypeName<T>(), .values = &NamesOf<T>()};
  else if constexpr (IsLink<T>) return DescribeLink<T>();
  else if constexpr (IsOptional<T>) return DescribeOptional<T>();
  else if constexpr (IsList<T>) return DescribeList<T>();
  else return DescribeRecord<T>();
}

template <class T>
const Type& TypeOf() {
  static const Type type = [] {
    Type described = Describe<T>();
    described.size = sizeof(T);
    return described;
  }();
  return type;
}

// Compiled once, not in every file that describes such a field.
extern template const Type& TypeOf<bool>();
extern template const Type& TypeOf<int>();
extern template const Type& TypeOf<float>();
extern template const Type& TypeOf<std::string>();

// --- the macros

#define FOR_EACH_AGAIN() FOR_EACH_STEP
#define FOR_EACH_STEP(use, first, ...) use(first) __VA_OPT__(FOR_EACH_AGAIN PARENTHESES(use, __VA_ARGS__))
#define PARENTHESES ()
#define EXPAND(...) EXPAND4(EXPAND4(EXPAND4(EXPAND4(__VA_ARGS__))))
#define EXPAND4(...) EXPAND3(EXPAND3(EXPAND3(EXPAND3(__VA_ARGS__))))
#define EXPAND3(...) EXPAND2(EXPAND2(EXPAND2(EXPAND2(__VA_ARGS__))))
#define EXPAND2(...) EXPAND1(EXPAND1(EXPAND1(EXPAND1(__VA_ARGS__))))
#define EXPAND1(...) __VA_ARGS__
#define FOR_EACH(use, ...) EXPAND(FOR_EACH_STEP(use, __VA_ARGS__))

#define VISIT_FIELD(field) visit(#field, field);
#define VISIT_CALL(call) \
  visit(#call, [this](const auto&... text) -> decltype(void(this->call(text...))) { this->call(text...); });

/// Lists the described fields of a class.
#define FIELDS(...)                    \
  friend struct FieldAccess;           \
  template <class Visit>               \
  void EachField(Visit& visit) {       \
    FOR_EACH(VISIT_FIELD, __VA_ARGS__) \
  }

/// The same for a class whose base has described fields too; the base's fields follow its own.
#define FIELDS_AND(Base, ...)                \
  friend struct FieldAccess;                 \
  template <class Visit>                     \
  void EachField(Visit& visit) {             \
    FOR_EACH(VISIT_FIELD, __VA_ARGS__)       \
    FieldAccess::Fields<Base>(*this, visit); \
  }

/// Lists the methods that an Event in template data may call, and World::Send, which can give them a text.
#define CALLS(...)                    \
  friend struct FieldAccess;          \
  template <class Visit>              \
  void EachCall(Visit& visit) {       \
    FOR_EACH(VISIT_CALL, __VA_ARGS__) \
  }
