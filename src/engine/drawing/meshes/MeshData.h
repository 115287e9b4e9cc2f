#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

/// A shape in memory, as recipes make it, files keep it and the renderer takes it. Left-handed like the world: seen
/// from outside, the corners of a triangle run clockwise.
struct MeshData {
  struct Vertex {
    Vector3 position, normal;
    Vector2 uv;
    std::array<uint8_t, 4> color{255, 255, 255, 0};  // opacity 0: tints the material's colour; 255: is the colour
    std::array<uint8_t, 4> surface{255, 90, 0, 0};   // openness to light, gloss, metal, glow
    std::array<uint8_t, 4> bone{0, 0, 0, 0}, weight{255, 0, 0, 0};
  };
  /// A place that carries vertices along, named as the object that moves it.
  struct Bone {
    std::string name;
    Vector3 from, to;  // at rest; the bone's origin is `from`
  };
  /// Triangles that share one material slot.
  struct Part {
    uint32_t first = 0, count = 0;  // in `indices`
  };

  std::vector<Vertex> vertices;
  std::vector<uint32_t> indices;  // three a triangle
  std::vector<Part> parts;        // empty: all triangles are one part
  std::vector<Bone> bones;        // at most 32; empty: the mesh is rigid

  Box Bounds() const;

  /// The form in which ".mesh" files keep it. Reading answers nothing when the bytes are damaged.
  std::string ToBytes() const;
  static std::optional<MeshData> FromBytes(std::string_view bytes);
};
