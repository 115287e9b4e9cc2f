#include "Mesher.h"

#include <meshoptimizer.h>

#include <array>

namespace {

/// A fine surface, before it is thinned out.
struct Net {
  std::vector<Vector3> points;
  std::vector<uint32_t> corners;  // three a triangle
};

/// A point on the grid.
struct Cell {
  int x, y, z;
  int& operator[](int axis) { return axis == 0 ? x : axis == 1 ? y : z; }
  Cell operator-(Cell b) const { return {x - b.x, y - b.y, z - b.z}; }
};

template <class Clay>
Vector3 Slope(const Clay& clay, Vector3 point, float reach) {
  const auto Along = [&](Vector3 way) { return way * clay.Distance(point + way * reach); };
  return (Along({1, -1, -1}) + Along({-1, -1, 1}) + Along({-1, 1, -1}) + Along({1, 1, 1})) * (1 / (4 * reach));
}

/// The surface of a skin or of a whole model: a point in every cell of the grid that it passes through, pulled onto it.
/// Of a symmetric model only the half with z >= 0; its rim lies exactly on z = 0.
template <class Clay>
class Surface {
 public:
  Surface(const Clay& clay, const Box& bounds, float cell, bool isHalf) : clay(clay), size(cell) {
    low = bounds.Low() - Vector3{2.5f, 2.5f, 2.5f} * size;
    if (isHalf) low.z = -1.5f * size;  // so that a layer of cells is cut in half by z = 0
    const Vector3 span = (bounds.High() - low) * (1 / size);
    count = {int(span.x) + 4, int(span.y) + 4, int(span.z) + 4};
    Measure();
    PlacePoints();
    Connect(isHalf ? 2 : 1);
    Settle(isHalf);
  }

  Net net;

 private:
  template <class Visit>
  void ForEach(Cell from, int less, Visit&& visit) {
    for (int z = from.z; z < count.z - less; ++z)
      for (int y = from.y; y < count.y - less; ++y)
        for (int x = from.x; x < count.x - less; ++x) visit(Cell{x, y, z});
  }
  size_t Place(Cell cell) const { return (size_t(cell.z) * count.y + cell.y) * count.x + cell.x; }
  Vector3 Position(Cell cell) const { return low + Vector3{float(cell.x), float(cell.y), float(cell.z)} * size; }

  void Measure() {
    distances.resize(size_t(count.x) * count.y * count.z);
    ForEach({0, 0, 0}, 0, [&](Cell cell) { distances[Place(cell)] = clay.Distance(Position(cell)); });
  }

  void PlacePoints() {
    pointIn.resize(distances.size());
    ForEach({0, 0, 0}, 1, [&](Cell cell) {
      Vector3 sum;
      int crossings = 0;
      for (int edge = 0; edge < 12; ++edge) {
        const int axis = edge / 4;
        Cell from = cell;
        from[(axis + 1) % 3] += edge & 1;
        from[(axis + 2) % 3] += (edge >> 1) & 1;
        Cell to = from;
        ++to[axis];
        const float a = distances[Place(from)], b = distances[Place(to)];
        if ((a < 0) == (b < 0)) continue;
        sum += Mix(Position(from), Position(to), a / (a - b));
        ++crossings;
      }
      if (!crossings) return;
      pointIn[Place(cell)] = uint32_t(net.points.size());
      net.points.push_back(sum * (1 / float(crossings)));
    });
  }

  /// Two triangles round every edge of the grid that leaves the clay.
  void Connect(int firstLayer) {
    ForEach({1, 1, firstLayer}, 1, [&](Cell from) {
      for (int axis = 0; axis < 3; ++axis) {
        Cell to = from, u{0, 0, 0}, v{0, 0, 0};
        ++to[axis];
        u[(axis + 1) % 3] = v[(axis + 2) % 3] = 1;
        const bool isInside = distances[Place(from)] < 0;
        if (isInside == (distances[Place(to)] < 0)) continue;
        std::array<uint32_t, 4> ring{pointIn[Place(from - u - v)], pointIn[Place(from - v)], pointIn[Place(from)],
                                     pointIn[Place(from - u)]};
        if (!isInside) std::swap(ring[1], ring[3]);
        for (const int corner : {0, 1, 2, 0, 2, 3}) net.corners.push_back(ring[corner]);
      }
    });
  }

  void Settle(bool isHalf) {
    for (Vector3& point : net.points) {
      const bool isOnRim = isHalf && std::abs(point.z) < 0.01f * size;
      const Vector3 start = point;
      for (int pass = 0; pass < 4; ++pass) {
        const Vector3 slope = Slope(clay, point, size * 0.05f);
        point -= slope * (clay.Distance(point) / std::max(Dot(slope, slope), 0.05f));
      }
      const float way = (point - start).Length();  // one that leaves its cell would fold the surface
      if (way > 0.5f * size) point = Mix(start, point, 0.5f * size / way);
      if (isOnRim) point.z = 0;
    }
  }

  const Clay& clay;
  const float size;
  Vector3 low;
  Cell count{0, 0, 0};
  std::vector<float> distances;
  std::vector<uint32_t> pointIn;  // by cell
};

/// Triangles that lie inside another skin are never seen.
void DropHidden(const Recipe& recipe, const Recipe::Skin& skin, Net& net) {
  std::vector<bool> isHidden(net.points.size());
  for (size_t i = 0; i < net.points.size(); ++i)
    for (const Recipe::Skin& other : recipe.skins)
      if (&other != &skin && other.Distance(net.points[i]) < -0.6f * recipe.cell) isHidden[i] = true;
  std::vector<uint32_t> seen;
  for (size_t i = 0; i < net.corners.size(); i += 3) {
    const uint32_t* corner = &net.corners[i];
    if (!isHidden[corner[0]] || !isHidden[corner[1]] || !isHidden[corner[2]])
      seen.insert(seen.end(), corner, corner + 3);
  }
  net.corners = std::move(seen);
}

uint8_t ToByte(float share) {
  return uint8_t(std::clamp(share, 0.f, 1.f) * 255 + 0.5f);
}

/// The nearest bone carries a vertex; where two are about equally near, they share it.
void SetWeights(const Recipe& recipe, MeshData::Vertex& vertex) {
  struct Pull {
    float strength;
    uint8_t bone;
  };
  std::vector<float> distances;
  for (const MeshData::Bone& bone : recipe.bones) {
    const Vector3 along = bone.to - bone.from, away = vertex.position - bone.from;
    const float share = std::clamp(Dot(away, along) / std::max(Dot(along, along), 1e-8f), 0.f, 1.f);
    distances.push_back((away - along * share).Length());
  }
  if (distances.empty()) return;
  const float least = *std::min_element(distances.begin(), distances.end());
  std::vector<Pull> pulls;
  float sum = 0;
  for (size_t bone = 0; bone < distances.size(); ++bone) {
    const float near = 1 - (distances[bone] - least) / recipe.jointWidth;
    if (near > 0) pulls.push_back({near * near * (3 - 2 * near), uint8_t(bone)});
  }
  std::stable_sort(pulls.begin(), pulls.end(), [](Pull a, Pull b) { return a.strength > b.strength; });
  pulls.resize(std::min<size_t>(pulls.size(), 4));
  for (const Pull& pull : pulls) sum += pull.strength;
  int left = 255;
  for (size_t i = pulls.size(); i-- > 0;) {  // the strongest last: it takes what rounding leaves
    const int share = i ? int(pulls[i].strength / sum * 255) : left;
    vertex.bone[i] = pulls[i].bone;
    vertex.weight[i] = uint8_t(share);
    left -= share;
  }
}

MeshData::Vertex Finish(const Recipe& recipe, const Recipe::Skin& skin, Vector3 point) {
  MeshData::Vertex vertex{point, Slope(skin, point, recipe.cell * 0.25f).Normalized()};
  float openness = 1;  // less where something is near: soft shading in every crease
  for (const float reach : {0.05f, 0.12f, 0.26f}) {
    const float room = std::max(recipe.DistanceToAnything(point + vertex.normal * reach), 0.f);
    openness -= 0.3f * std::max(1 - room / reach, 0.f);
  }
  const Recipe::Paint& paint = skin.paint;
  vertex.color = {ToByte(paint.color.r), ToByte(paint.color.g), ToByte(paint.color.b), ToByte(paint.color.a)};
  vertex.surface = {ToByte(openness), ToByte(paint.gloss), ToByte(paint.metal), ToByte(paint.glow)};
  SetWeights(recipe, vertex);
  return vertex;
}

/// The corners of fewer triangles that stay this near to all given ones.
std::vector<uint32_t> Thin(const std::vector<uint32_t>& corners, const std::vector<Vector3>& points, float tolerance) {
  std::vector<uint32_t> left(corners.size());
  const float* first = &points[0].x;
  const float scale = meshopt_simplifyScale(first, points.size(), sizeof(Vector3));
  left.resize(meshopt_simplify(left.data(), corners.data(), corners.size(), first, points.size(), sizeof(Vector3), 0,
                               tolerance / scale, 0, nullptr));
  return left;
}

/// Thins a skin out and adds it to the mesh.
void AddSkin(const Recipe& recipe, const Recipe::Skin& skin, bool isHalf, MeshData& mesh) {
  Net net = Surface(skin, skin.Bounds(), recipe.cell, isHalf).net;
  DropHidden(recipe, skin, net);
  if (net.corners.empty()) return;

  // The thinning only sees shape. Bumps where shading or bones change keep vertices there.
  std::vector<MeshData::Vertex> vertices;
  std::vector<Vector3> judged;
  for (const Vector3 point : net.points) {
    const MeshData::Vertex vertex = Finish(recipe, skin, point);
    const int lower = vertex.bone[0] < vertex.bone[1] ? 0 : 1;
    const float bend = vertex.weight[1] ? float(vertex.weight[lower]) / 255 : 0;
    const float bump = 0.03f * float(vertex.surface[0]) / 255 + 0.25f * recipe.jointWidth * bend;
    judged.push_back(point + vertex.normal * bump);
    if (isHalf && point.z == 0) judged.back().z = 0;
    vertices.push_back(vertex);
  }
  const std::vector<uint32_t> corners = Thin(net.corners, judged, recipe.tolerance);

  std::vector<int> newPlace(vertices.size(), -1), mirrorPlace(vertices.size(), -1);
  const auto Use = [&](uint32_t corner, std::vector<int>& places, bool isMirrored) {
    int& place = isMirrored && vertices[corner].position.z == 0 ? newPlace[corner] : places[corner];
    if (place < 0) {
      place = int(mesh.vertices.size());
      mesh.vertices.push_back(vertices[corner]);
      if (isMirrored) {
        mesh.vertices.back().position.z *= -1;
        mesh.vertices.back().normal.z *= -1;
      }
    }
    mesh.indices.push_back(uint32_t(place));
  };
  for (size_t i = 0; i < corners.size(); i += 3) {
    for (const int corner : {0, 1, 2}) Use(corners[i + corner], newPlace, false);
    if (isHalf)
      for (const int corner : {0, 2, 1}) Use(corners[i + corner], mirrorPlace, true);
  }
}

/// Gives all vertices texture coordinates round the trunk. The belly stands at an eighth of the picture's height.
void WrapInCoat(const Recipe::Coat& coat, MeshData& mesh) {
  for (MeshData::Vertex& vertex : mesh.vertices) {
    const Vector3 at = vertex.position;
    vertex.uv.x = 0.5f * (at.x - coat.low) / (coat.high - coat.low);
    vertex.uv.y = 0.625f + std::atan2(-at.z, at.y) / (2 * pi);
  }
  std::map<uint32_t, uint32_t> pastSeam;  // a second copy of vertices on the belly, one turn further
  for (size_t i = 0; i < mesh.indices.size(); i += 3) {
    float highest = 0;
    for (const int corner : {0, 1, 2}) highest = std::max(highest, mesh.vertices[mesh.indices[i + corner]].uv.y);
    for (const int corner : {0, 1, 2}) {
      uint32_t& index = mesh.indices[i + corner];
      if (mesh.vertices[index].uv.y > highest - 0.5f) continue;
      const auto [copy, isNew] = pastSeam.try_emplace(index, uint32_t(mesh.vertices.size()));
      if (isNew) {
        MeshData::Vertex vertex = mesh.vertices[index];
        vertex.uv.y += 1;
        mesh.vertices.push_back(vertex);
      }
      index = copy->second;
    }
  }
  mesh.parts.resize(size_t(coat.parts), {0, uint32_t(mesh.indices.size())});
}

/// The triangles that a label touches, once more, with texture coordinates of their own.
void AddLabel(const Recipe::Label& label, MeshData& mesh) {
  const auto PlaceOf = [&](uint32_t index) {
    const Vector3 at = mesh.vertices[index].position;
    const float length = std::atan2(-at.z, label.axis - at.x) * label.radius;
    const Vector2 span = label.high - label.low;
    return Vector2{(length - label.low.x) / span.x, (at.y - label.low.y) / span.y};
  };
  const uint32_t first = uint32_t(mesh.indices.size()), skinEnd = mesh.parts[0].count;
  std::map<uint32_t, uint32_t> copies;
  for (uint32_t i = 0; i < skinEnd; i += 3) {
    const uint32_t corners[] = {mesh.indices[i], mesh.indices[i + 1], mesh.indices[i + 2]};
    const Vector2 a = PlaceOf(corners[0]), b = PlaceOf(corners[1]), c = PlaceOf(corners[2]);
    const auto [lowX, highX] = std::minmax({a.x, b.x, c.x});
    const auto [lowY, highY] = std::minmax({a.y, b.y, c.y});
    const bool isBehind = highX - lowX > 0.5f;  // where left and right meet
    if (isBehind || highX < 0 || lowX > 1 || highY < 0 || lowY > 1) continue;
    for (const uint32_t corner : corners) {
      const auto [copy, isNew] = copies.try_emplace(corner, uint32_t(mesh.vertices.size()));
      if (isNew) {
        MeshData::Vertex vertex = mesh.vertices[corner];
        vertex.uv = PlaceOf(corner);
        mesh.vertices.push_back(vertex);
      }
      mesh.indices.push_back(copy->second);
    }
  }
  mesh.parts.push_back({first, uint32_t(mesh.indices.size()) - first});
}

}  // namespace

MeshData MakeMesh(const Recipe& recipe) {
  MeshData mesh;
  mesh.bones = recipe.bones;
  const bool isHalf = recipe.IsSymmetric();
  for (const Recipe::Skin& skin : recipe.skins) AddSkin(recipe, skin, isHalf, mesh);
  if (mesh.indices.empty()) return mesh;
  meshopt_optimizeVertexCache(mesh.indices.data(), mesh.indices.data(), mesh.indices.size(), mesh.vertices.size());
  mesh.parts.push_back({0, uint32_t(mesh.indices.size())});
  if (recipe.coat.parts) WrapInCoat(recipe.coat, mesh);
  for (const Recipe::Label& label : recipe.labels) AddLabel(label, mesh);
  return mesh;
}

MeshData MakeSolid(const Recipe& recipe) {
  static constexpr float cell = 0.1f, tolerance = 0.1f;
  struct Lump {
    const Recipe& recipe;
    /// A little thicker than the clay, so that ropes and poles outlast the thinning.
    float Distance(Vector3 point) const { return recipe.Distance(point) - 0.05f; }
  };
  Box bounds = recipe.skins[0].Bounds();
  for (const Recipe::Skin& skin : recipe.skins) bounds = bounds.Around(skin.Bounds());
  const Lump lump{recipe};
  const Net net = Surface(lump, bounds, cell, false).net;

  MeshData mesh;
  std::map<uint32_t, uint32_t> places;
  for (const uint32_t corner : Thin(net.corners, net.points, tolerance)) {
    const auto [place, isNew] = places.try_emplace(corner, uint32_t(mesh.vertices.size()));
    if (isNew) mesh.vertices.push_back({net.points[corner]});
    mesh.indices.push_back(place->second);
  }
  return mesh;
}
