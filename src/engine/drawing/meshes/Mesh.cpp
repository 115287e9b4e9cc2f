/*
 * Keeps a shape in memory together with its copy on the graphics card and a few results worked out
 * from it. Load gives one shared Mesh for each path, trying the built-in Shapes before files. Edit
 * drops the worked-out results and marks the card's copy as stale; BoneBounds, RandomTriangle and
 * Bind renew theirs when next asked.
 */
#include "engine/drawing/meshes/Mesh.h"

#include <cstddef>
#include <map>

#include "engine/base/Log.h"
#include "engine/drawing/gl/Gl.h"
#include "engine/drawing/meshes/Shapes.h"
#include "engine/resources/Resources.h"

struct Mesh::Card {
  GlVertexArray layout;
  GlBuffer vertices, indices;
  bool isStale = true;
};

Mesh::Mesh(MeshData data) : data(std::move(data)), card(std::make_unique<Card>()) {}
// Defined here because unique_ptr needs the whole Card to delete it, and the header only declares
// it.
Mesh::~Mesh() = default;

std::shared_ptr<Mesh> Mesh::Load(const std::string& path) {
  static std::map<std::string, std::shared_ptr<Mesh>> loaded;
  std::shared_ptr<Mesh>& mesh = loaded[path];
  if (mesh) return mesh;
  std::optional<MeshData> data = Shapes::Named(path);
  if (!data) {
    const std::string file = path + ".mesh";
    if (const std::optional<std::string> bytes = Resources::ReadFile(file)) {
      data = MeshData::FromBytes(*bytes);
      if (!data) Log::Error(file + ": this is not a mesh, or it is damaged.");
    }
  }
  mesh = std::make_shared<Mesh>(data ? std::move(*data) : Shapes::RoundBox({0.5f, 0.5f, 0.5f}, 0.1f));
  mesh->path = path;
  return mesh;
}

// All this happens before the caller changes anything. Changes made through an old reference after
// the next Bind or BoneBounds would go unnoticed.
MeshData& Mesh::Edit() {
  edition = ++lastEdition;
  card->isStale = true;
  boneBounds.clear();
  areas.clear();
  return data;
}

MeshData::Part Mesh::Part(size_t index) const {
  return data.parts.empty() ? MeshData::Part{0, uint32_t(data.indices.size())} : data.parts[index];
}

const std::vector<Box>& Mesh::BoneBounds() const {
  if (!boneBounds.empty()) return boneBounds;
  if (data.bones.empty()) return boneBounds = {data.Bounds()};
  static constexpr Vector3 farthest{1e9f, 1e9f, 1e9f};
  // The corners start inside out, so the first point replaces both. A bone without vertices stays
  // that way, which the last loop recognises by low.x > high.x.
  std::vector<std::pair<Vector3, Vector3>> corners(data.bones.size(), {farthest, -farthest});
  for (const MeshData::Vertex& vertex : data.vertices)
    for (size_t i = 0; i < 4; ++i)
      if (vertex.weight[i]) {
        const Vector3 point = vertex.position - data.bones[vertex.bone[i]].from;
        auto& [low, high] = corners[vertex.bone[i]];
        low = Least(low, point);
        high = Most(high, point);
      }
  for (const auto& [low, high] : corners)
    boneBounds.push_back(low.x > high.x ? Box{} : Box::FromCorners(low, high));  // a bone may move nothing
  return boneBounds;
}

size_t Mesh::RandomTriangle(Random& random) const {
  const MeshData::Part skin = Part(0);  // the others lie over it
  // Running sums of the cross products' lengths, which are twice the areas; the factor cancels
  // out. Sums of 1 and 4 with a fraction of 0.5 look for 2 and find the second triangle. The part
  // needs at least one triangle, as back() reads the last sum.
  if (areas.empty()) {
    const auto Corner = [&](size_t i) { return data.vertices[data.indices[skin.first + i]].position; };
    float sum = 0;
    for (size_t i = 0; i < skin.count; i += 3)
      areas.push_back(sum += Cross(Corner(i + 1) - Corner(i), Corner(i + 2) - Corner(i)).Length());
  }
  const auto found = std::ranges::lower_bound(areas, random.Fraction() * areas.back());
  return skin.first + 3 * std::min<size_t>(size_t(found - areas.begin()), areas.size() - 1);
}

void Mesh::Bind() const {
  const bool isNew = card->layout.Make();
  // The layout is bound before the buffers, since it records the index buffer and the attributes
  // set below. That is why a later Bind can stop right after this.
  glBindVertexArray(card->layout);
  if (!isNew && !card->isStale) return;
  card->isStale = false;
  card->vertices.Make();
  glBindBuffer(GL_ARRAY_BUFFER, card->vertices);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(data.vertices.size() * sizeof(MeshData::Vertex)), data.vertices.data(),
               GL_STATIC_DRAW);
  card->indices.Make();
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, card->indices);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(data.indices.size() * sizeof(uint32_t)), data.indices.data(),
               GL_STATIC_DRAW);
  using Vertex = MeshData::Vertex;
  // With isShare, bytes arrive in the shader as 0 to 1, so a weight of 255 is 1. Bone numbers keep
  // their value: 7 stays 7.
  const auto Read = [](GLuint place, GLint count, GLenum type, bool isShare, size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, type, isShare, sizeof(Vertex), reinterpret_cast<void*>(offset));
  };
  Read(0, 3, GL_FLOAT, false, offsetof(Vertex, position));
  Read(1, 3, GL_FLOAT, false, offsetof(Vertex, normal));
  Read(2, 2, GL_FLOAT, false, offsetof(Vertex, uv));
  Read(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
  Read(4, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, surface));
  Read(5, 4, GL_UNSIGNED_BYTE, false, offsetof(Vertex, bone));
  Read(6, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, weight));
}
