#pragma once
#include <deque>
#include <functional>
#include <stdexcept>

#include "persistence/records/BinaryFormat.h"

/// Thrown while a stream is read that cannot be what it should be.
struct Damage : std::runtime_error {
  using runtime_error::runtime_error;
};

/// The objects of a binary stream as they stand there, of whatever classes. They look into the bytes that they were
/// read from, which must outlive them. Their memory is bounded by the length of the stream.
class ObjectGraph {
 public:
  struct Member {
    std::string_view name;
    BinaryPrimitive primitive = BinaryPrimitive::None;
  };
  struct Class {
    std::string_view name;  // without type arguments, where the names and versions of libraries may differ
    std::vector<Member> members;
  };
  struct Node;

  /// A number, truth value or object at its place among the members of an object or the entries of an array.
  struct Item {
    int place = 0;
    BinaryPrimitive primitive = BinaryPrimitive::None;
    uint64_t bits = 0;           // whole numbers with their sign extended, others as a double
    const Node* node = nullptr;  // for all that is not primitive
  };

  struct Node {
    const Class* type = nullptr;  // of an object; texts and arrays have none
    bool isText = false;
    std::vector<Item> items;  // in the order of their places; those between them are null
    std::string_view text;
    // Numbers and truth values of an array stay in the text, as they stand in the stream.
    BinaryPrimitive primitive = BinaryPrimitive::None;
    int count = 0;

    Item Entry(int place) const;
    /// Null when there is no member of that name or when it is null.
    const Item* Find(std::string_view member) const;
  };

  /// Tells the primitive type of a member for objects that do not.
  using Known = std::function<BinaryPrimitive(std::string_view type, std::string_view member)>;

  /// Throws Damage, with the place in the stream.
  explicit ObjectGraph(std::string_view bytes, const Known& known = nullptr);

  const Node& Root() const { return *root; }

 private:
  friend class GraphReader;
  std::deque<Class> classes;
  std::deque<Node> nodes;
  const Node* root = nullptr;
};
