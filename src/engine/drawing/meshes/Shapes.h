#pragma once
#include <optional>
#include <string_view>

#include "engine/drawing/meshes/MeshData.h"

/// Simple shapes, made on the spot.
struct Shapes {
  /// A box with rounded edges, like a piece of dough. Each side shows the whole of a texture.
  static MeshData RoundBox(Vector3 half, float radius);
  static MeshData Ball(float radius);
  /// Lies flat and looks up. Its texture's upper edge is at the far side (z).
  static MeshData Plane(Vector2 half);

  /// What resource paths name, all of size 1: "shapes/Cube", "shapes/RoundBox", "shapes/Ball", "shapes/Plane",
  /// "shapes/Card", a plane that stands and looks to -z, and "shapes/Hollow", a ball that is seen from within.
  static std::optional<MeshData> Named(std::string_view path);
};
