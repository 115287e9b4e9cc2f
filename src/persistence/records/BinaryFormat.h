#pragma once
#include <bit>
#include <cstdint>
#include <string>

#include "engine/base/Fields.h"

// The words of the published object-graph format MS-NRBF, for the reader and the writer. A stream is a row of records:
// a header, objects that refer to each other by number, and an end. Numbers are little-endian, as in memory.
static_assert(std::endian::native == std::endian::little);

enum class BinaryRecord : uint8_t {
  Header = 0,
  ClassWithId = 1,  // an object of a class that an earlier object has described
  SystemClassWithMembers = 2,
  ClassWithMembers = 3,
  SystemClassWithMembersAndTypes = 4,
  ClassWithMembersAndTypes = 5,
  ObjectString = 6,
  Array = 7,
  PrimitiveTyped = 8,
  Reference = 9,
  Null = 10,
  End = 11,
  Library = 12,
  NullMultiple256 = 13,
  NullMultiple = 14,
  ArrayPrimitive = 15,
  ArrayObject = 16,
  ArrayString = 17
};

/// How a class describes a member, or an array its entries.
enum class BinaryMember : uint8_t {
  Primitive = 0,  // followed by the BinaryPrimitive
  String = 1,
  Object = 2,
  SystemClass = 3,  // followed by its name
  Class = 4,        // followed by its name and library
  ObjectArray = 5,
  StringArray = 6,
  PrimitiveArray = 7  // followed by the BinaryPrimitive
};

enum class BinaryPrimitive : uint8_t {
  None = 0,
  Boolean = 1,
  Byte = 2,
  Char = 3,
  Decimal = 5,
  Double = 6,
  Int16 = 7,
  Int32 = 8,
  Int64 = 9,
  SByte = 10,
  Single = 11,
  TimeSpan = 12,
  DateTime = 13,
  UInt16 = 14,
  UInt32 = 15,
  UInt64 = 16
};

/// How values of a type are stored when they are plain numbers or truth values; None for all others.
inline BinaryPrimitive PrimitiveOf(const Type& type) {
  switch (type.kind) {
    case Type::Kind::Bool: return BinaryPrimitive::Boolean;
    case Type::Kind::Byte: return BinaryPrimitive::Byte;
    case Type::Kind::Int32: return BinaryPrimitive::Int32;
    case Type::Kind::Int64: return BinaryPrimitive::Int64;
    case Type::Kind::UInt64: return BinaryPrimitive::UInt64;
    case Type::Kind::Float: return BinaryPrimitive::Single;
    default: return BinaryPrimitive::None;
  }
}

inline constexpr std::string_view gameLibrary = "GameLogic, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";

/// The full name of a type in the stream.
std::string BinaryName(const Type& type);
