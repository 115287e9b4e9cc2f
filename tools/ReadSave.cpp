// tool_ReadSave FILE: prints a save slot as a tree, with all that stands in the file, also what the game does not know.
// What is null is left out.
#include <algorithm>
#include <charconv>
#include <climits>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>
#include <set>

#include "persistence/records/ObjectGraph.h"
#include "persistence/records/SaveFile.h"

using Item = ObjectGraph::Item;
using Node = ObjectGraph::Node;

// Walks the graph from an item downwards and writes while it goes; depth sets the indentation. The
// tree follows what the file says about its types, and the game's own types serve only to give
// names to enumeration values.
class TreePrinter {
 public:
  TreePrinter() { CollectNames(TypeOf<SaveFile>()); }

  /// Goes on in the line of the item's name.
  void Print(const Item& item) {
    // The order of the cases matters. Enumerations and lists are objects as well, told apart by
    // the fields that .NET gives them, value__ or _items and _size, and would otherwise show their
    // insides. Arrays have no type, so they must be caught before PrintObject, which reads it.
    if (depth > 200) std::cout << "...\n";  // in a damaged file, objects may hold each other
    else if (!item.node) std::cout << TextOf(item) << "\n";
    else if (item.node->isText) std::cout << '"' << item.node->text << "\"\n";
    else if (const Item* value = item.node->Find("value__")) std::cout << NameOf(item.node->type->name, *value) << "\n";
    else if (const Item* size = item.node->Find("_size")) PrintList(item.node->Find("_items"), int(size->bits));
    else if (!item.node->type) PrintList(&item, INT_MAX);
    else PrintObject(*item.node);
  }

 private:
  void PrintObject(const Node& node) {
    std::cout << node.type->name;
    // Without nested nodes, an object fits in one line, like "Vector3 x 1 y 2 z 3".
    const bool isShort = std::ranges::none_of(node.items, &Item::node);  // such as a vector
    std::cout << (isShort ? "" : "\n");
    ++depth;
    for (const Item& member : node.items) {
      // Items may skip members that are null, so the name is found by place and not by counting.
      std::cout << (isShort ? " " : Margin()) << node.type->members[member.place].name << (isShort ? " " : ": ");
      if (isShort) std::cout << TextOf(member);
      else Print(member);
    }
    --depth;
    std::cout << (isShort ? "\n" : "");
  }

  // The array behind a list can be longer than the list; entries from used on are spare room and
  // are not shown. A missing array prints as an empty one.
  void PrintList(const Item* list, int used) {
    const Node none, &array = list && list->node ? *list->node : none;
    if (array.primitive == BinaryPrimitive::Byte) return void(std::cout << array.count << " bytes\n");
    std::cout << "[";
    for (int i = 0; i < std::min(used, array.count); ++i) std::cout << (i ? " " : "") << TextOf(array.Entry(i));
    ++depth;
    for (const Item& entry : array.items)
      if (entry.place < used) {
        // Only the first nested entry has to end the line that the bracket began.
        std::cout << (&entry == &array.items[0] ? "\n" : "") << Margin() << entry.place << ": ";
        Print(entry);
      }
    --depth;
    std::cout << (array.items.empty() ? "" : Margin()) << "]\n";
  }

  std::string Margin() const { return std::string(size_t(depth) * 2, ' '); }

  static std::string TextOf(const Item& item) {
    char text[32];
    // Gives the shortest text that reads back as the same number, for which 32 characters are
    // enough. It is not terminated, hence the end pointer.
    const auto Print = [&](auto number) { return std::string(text, std::to_chars(text, text + 32, number).ptr); };
    switch (item.primitive) {
      case BinaryPrimitive::Boolean: return item.bits ? "true" : "false";
      // The bits are those of a double even for a single. Without the cast to float, 0.1 would
      // print as 0.10000000149011612.
      case BinaryPrimitive::Single: return Print(float(std::bit_cast<double>(item.bits)));
      case BinaryPrimitive::Double: return Print(std::bit_cast<double>(item.bits));
      case BinaryPrimitive::UInt64: return Print(item.bits);
      default: return Print(int64_t(item.bits));
    }
  }

  // Falls back to the plain number if the enumeration or the value is not known.
  std::string NameOf(std::string_view enumeration, const Item& value) const {
    const auto found = names.find(enumeration);
    if (found != names.end())
      for (const NamedValue& entry : *found->second)
        if (entry.value == int(value.bits)) return entry.name;
    return TextOf(value);
  }

  void CollectNames(const Type& type) {
    if (type.element) CollectNames(type.element());
    if (type.values) names[BinaryName(type)] = type.values;
    // Each record is entered once, or types that contain themselves would never come to an end.
    if (type.kind == Type::Kind::Record && seen.insert(&type).second)
      for (const Field& field : type.fields) CollectNames(field.type());
  }

  std::map<std::string, const std::vector<NamedValue>*, std::less<>> names;  // of enumeration values
  std::set<const Type*> seen;
  int depth = 0;
};

int main(int count, char** arguments) {
  // Without an argument the empty name fails to open, which leads to the usage text. Binary mode
  // keeps line ends in the bytes from being translated.
  std::ifstream file(count > 1 ? arguments[1] : "", std::ios::binary);
  if (!file) {
    std::cerr << "Usage: tool_ReadSave FILE\n";
    return 1;
  }
  const std::string bytes{std::istreambuf_iterator<char>(file), {}};
  try {
    const ObjectGraph graph(bytes);
    TreePrinter().Print({.node = &graph.Root()});
  } catch (const Damage& damage) {
    std::cerr << "This is no save slot: " << damage.what() << ".\n";
    return 1;
  }
}
