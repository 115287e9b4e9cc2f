/*
 * Builds the .NET names by which a stream calls its types. BinaryName and Argument call each
 * other, so nested arguments are spelled out to the innermost type.
 */
#include "persistence/records/BinaryFormat.h"

static std::string Argument(const Type& type) {
  const bool isOurs = type.kind == Type::Kind::Record || type.kind == Type::Kind::Enumeration;
  const std::string_view systemLibrary = "mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";
  return "[" + BinaryName(type) + ", " + std::string(isOurs ? gameLibrary : systemLibrary) + "]";
}

std::string BinaryName(const Type& type) {
  const std::string name(type.name.substr(0, type.name.find('<')));
  switch (type.kind) {
    // The plus sign marks a type nested in a class.
    case Type::Kind::Enumeration: return name == "PlantStage" ? "PlantController+PlantStage" : name;
    case Type::Kind::Record: {
      if (name == type.name) return name;
      std::string arguments;  // a generic record has one list for each
      // Each field must have an element type: two lists, such as keys and values, give the number
      // 2 and two bracketed arguments.
      for (const Field& field : type.fields)
        arguments += (arguments.empty() ? "" : ",") + Argument(field.type().element());
      return name + "`" + std::to_string(type.fields.size()) + "[" + arguments + "]";
    }
    case Type::Kind::List: return "System.Collections.Generic.List`1[" + Argument(type.element()) + "]";
    case Type::Kind::Optional: return "System.Nullable`1[" + Argument(type.element()) + "]";
    default: return "System." + name;
  }
}
