#pragma once
#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Geometry.h"
#include "persistence/records/TextureFormat.h"

class Body;
class Object;
struct Picture;
struct Sprite;

// Records are what save files hold. The names, types and order of their described fields are the file format.
// They are values: assigning a record copies everything below it. What a file may lack is optional.

// The engine's own values, under their names in the file. They convert both ways by themselves.

struct SerializableVector2 : Vector2 {
  SerializableVector2(Vector2 value = {}) : Vector2(value) {}
};

struct SerializableVector3 : Vector3 {
  SerializableVector3(Vector3 value = {}) : Vector3(value) {}
};

struct SerializableQuaternion : Quaternion {
  SerializableQuaternion(Quaternion value = {}) : Quaternion(value) {}
};

struct SerializableColor : Color {
  SerializableColor(Color value = {}) : Color(value) {}
};

/// A cell of a grid.
struct SerializableVector2Int {
  int x = 0, y = 0;
  FIELDS(x, y)
  bool operator==(const SerializableVector2Int&) const = default;
};

/// `x` and `y` are the lower left corner.
struct SerializableRect {
  float x = 0, y = 0, width = 0, height = 0;
  FIELDS(x, y, width, height)
};

// --- objects

/// Position and rotation as seen from outside, the scale as seen from the parent.
struct SerializableTransform {
  SerializableVector3 position;
  SerializableVector3 localScale = Vector3{1, 1, 1};
  SerializableQuaternion rotation;
  FIELDS(position, localScale, rotation)

  SerializableTransform() = default;
  explicit SerializableTransform(const Object& object);
  void Load(Object& object) const;
};

/// Gives an object the scale that it was saved with. One that no game can have made leaves it as it is.
void LoadScale(Object& object, Vector3 saved);

struct SerializableRigidbody {
  SerializableVector3 position;
  SerializableQuaternion rotation;
  SerializableVector3 velocity;
  SerializableVector3 angularVelocity;
  FIELDS(position, rotation, velocity, angularVelocity)

  SerializableRigidbody() = default;
  explicit SerializableRigidbody(const Body& body);
  /// The body goes there at once, and moves on by itself after this frame, when everything else is in its place.
  void Load(Body& body) const;
};

/// An object and all below it.
struct SerializableScenePiece {
  std::string objectName;
  SerializableTransform transform;
  std::optional<SerializableRigidbody> rigidbody;
  std::vector<SerializableScenePiece> children;
  FIELDS(objectName, transform, rigidbody, children)

  SerializableScenePiece() = default;
  explicit SerializableScenePiece(const Object& object);
  /// For an object that will come back as another item: only its place.
  SerializableScenePiece(const Object& object, std::string itemName);
  /// Pieces are found by their names; those without an object are skipped.
  void Load(Object& object) const;
};

// --- pictures

/// The pixels of a picture, lowest row first, in the bytes alpha, red, green, blue.
struct SerializableTexture2D {
  std::vector<uint8_t> bytes;
  bool compressed = false;  // with LZF, without any header
  int width = 0, height = 0;
  TextureFormat textureFormat = TextureFormat::ARGB32;
  FIELDS(bytes, compressed, width, height, textureFormat)

  SerializableTexture2D() = default;
  explicit SerializableTexture2D(const Picture& picture);

  /// Nothing for an empty record. Damaged pixels are logged and stay clear.
  std::optional<Picture> Load() const;
  bool IsEmpty() const { return bytes.empty(); }
};

struct SerializableSprite {
  SerializableTexture2D texture;
  float pixelsPerUnit = 0;
  SerializableRect rect;      // of the texture, in pixels
  SerializableVector2 pivot;  // as a share of the texture's size
  FIELDS(texture, pixelsPerUnit, rect, pivot)

  SerializableSprite() = default;
  explicit SerializableSprite(const Sprite& sprite);
  /// Without a texture when the record is empty.
  Sprite Load() const;
  bool IsEmpty() const { return texture.IsEmpty(); }
};

// --- dictionaries

/// Keys and their values in two lists of the same length.
template <class Key, class Value>
struct SerializableDictionary {
  template <class T>
  using List = std::conditional_t<std::is_same_v<T, bool>, std::deque<bool>, std::vector<T>>;

  List<Key> keys;
  List<Value> values;
  FIELDS(keys, values)

  SerializableDictionary() = default;
  /// From any container of pairs, in its order.
  template <class Map>
  explicit SerializableDictionary(const Map& map) {
    for (const auto& [key, value] : map) {
      keys.push_back(key);
      values.push_back(value);
    }
  }

  /// Fills a map anew. Of a key that stands here twice, the later value stays.
  template <class Map>
  void Load(Map& map) const {
    map.clear();
    for (size_t i = 0; i < keys.size(); ++i) map[keys[i]] = values[i];
  }
};
