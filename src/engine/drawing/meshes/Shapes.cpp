/*
 * Builds simple meshes from flat grids. RoundBox lays a grid on each of six sides and pulls its
 * points onto a surface at a fixed distance from an inner box; a ball is the case where that inner
 * box has shrunk to a point. Plane makes a single square, which Named also stands upright as a
 * card. Triangles run clockwise as seen from the side that shows.
 */
#include "engine/drawing/meshes/Shapes.h"

#include <algorithm>

#include "engine/base/Geometry.h"

/// Where the lines of a side's grid run along one axis: `round` of them bend over each edge, `straight` ones between.
static std::vector<float> GridLines(float core, float radius, int round) {
  std::vector<float> lines;
  // The tangent makes the steps equal in angle once the points are pulled onto the curve. Each
  // side bends by 45 degrees and its neighbour does the rest. Core 0.4, radius 0.1 and two lines
  // give -0.5, -0.441 and -0.4.
  for (int i = round; i > 0; --i) lines.push_back(-core - radius * std::tan(float(i) / float(round) * pi / 4));
  lines.push_back(-core);
  // With no straight middle, a second line at the same place would make triangles without area.
  if (core > 0) lines.push_back(core);
  for (int i = 1; i <= round; ++i) lines.push_back(core + radius * std::tan(float(i) / float(round) * pi / 4));
  return lines;
}

MeshData Shapes::RoundBox(Vector3 half, float radius) {
  const float smallest = std::min({half.x, half.y, half.z});
  radius = std::min(radius, smallest);
  // Larger curves get more lines: with half sizes of 0.5, a radius of 0.1 gets 2 and a ball gets
  // 4.
  const int round = radius <= 0 ? 0 : radius < smallest * 0.5f ? 2 : 4;
  const Vector3 core = half - Vector3{radius, radius, radius};
  // Each side by its outward, right and up direction, as seen from outside.
  static constexpr Vector3 sides[][3] = {{{0, 0, -1}, {1, 0, 0}, {0, 1, 0}},  {{0, 0, 1}, {-1, 0, 0}, {0, 1, 0}},
                                         {{-1, 0, 0}, {0, 0, -1}, {0, 1, 0}}, {{1, 0, 0}, {0, 0, 1}, {0, 1, 0}},
                                         {{0, 1, 0}, {1, 0, 0}, {0, 0, 1}},   {{0, -1, 0}, {1, 0, 0}, {0, 0, -1}}};
  MeshData mesh;
  for (const auto& [outward, right, up] : sides) {
    const auto Along = [](Vector3 size, Vector3 axis) { return std::abs(Dot(size, axis)); };
    const std::vector<float> columns = GridLines(Along(core, right), radius, round),
                             rows = GridLines(Along(core, up), radius, round);
    const uint32_t first = uint32_t(mesh.vertices.size()), width = uint32_t(columns.size());
    for (const float y : rows)
      for (const float x : columns) {
        const Vector3 grid = outward * Along(half, outward) + right * x + up * y;
        // The nearest point of the inner box; from there the normal leads out to the grid point.
        const Vector3 inner = Most(-core, Least(core, grid));
        MeshData::Vertex& vertex = mesh.vertices.emplace_back();
        // Without a radius both points are the same and give no direction.
        vertex.normal = radius > 0 ? (grid - inner).Normalized() : outward;
        vertex.position = inner + vertex.normal * radius;
        const auto Share = [&](Vector3 axis) { return Dot(vertex.position, axis) / Along(half, axis) * 0.5f + 0.5f; };
        vertex.uv = {Share(right), Share(up)};
      }
    for (uint32_t y = 0; y + 1 < rows.size(); ++y)
      for (uint32_t x = 0; x + 1 < width; ++x) {
        // Sides share no vertices, since each has its own texture coordinates and, on a sharp box,
        // its own normals.
        const uint32_t corner = first + y * width + x, above = corner + width;
        for (const uint32_t index : {corner, above, corner + 1, corner + 1, above, above + 1})
          mesh.indices.push_back(index);
      }
  }
  return mesh;
}

MeshData Shapes::Ball(float radius) {
  return RoundBox({radius, radius, radius}, radius);
}

MeshData Shapes::Plane(Vector2 half) {
  MeshData mesh;
  for (const Vector2 corner : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}})
    mesh.vertices.push_back({{corner.x * half.x, 0, corner.y * half.y}, {0, 1, 0}, (corner + Vector2{1, 1}) * 0.5f});
  mesh.indices = {0, 1, 2, 0, 2, 3};
  return mesh;
}

std::optional<MeshData> Shapes::Named(std::string_view path) {
  static constexpr Vector3 half{0.5f, 0.5f, 0.5f};
  if (path == "shapes/Cube") return RoundBox(half, 0);
  if (path == "shapes/RoundBox") return RoundBox(half, 0.1f);
  if (path == "shapes/Ball") return Ball(0.5f);
  if (path == "shapes/Plane") return Plane({0.5f, 0.5f});
  if (path == "shapes/Hollow") {
    MeshData ball = Ball(0.5f);
    // Turning the whole list round keeps the triples together but reverses their winding, so the
    // faces look inward.
    std::ranges::reverse(ball.indices);
    return ball;
  }
  if (path != "shapes/Card") return std::nullopt;
  MeshData card = Plane({0.5f, 0.5f});
  for (MeshData::Vertex& vertex : card.vertices) {
    // Lays z onto y; the winding still fits, now seen from -z.
    vertex.position = {vertex.position.x, vertex.position.z, 0};
    vertex.normal = {0, 0, -1};
  }
  return card;
}
