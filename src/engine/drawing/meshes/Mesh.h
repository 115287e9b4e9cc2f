#pragma once
#include <memory>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/drawing/meshes/MeshData.h"

/// A shape to draw. It stays readable and writable here; what has changed goes to the graphics card before the next
/// use.
class Mesh {
 public:
  explicit Mesh(MeshData data);
  ~Mesh();
  Mesh(const Mesh&) = delete;
  Mesh& operator=(const Mesh&) = delete;

  /// The shape in a file, the same one for everybody: "Models/Toys/Duck" is Models/Toys/Duck.mesh. When it is missing
  /// or damaged, that is logged and a grey cube stands in. "shapes/Cube" and the like are made here: see Shapes.
  static std::shared_ptr<Mesh> Load(const std::string& path);
  /// The resource path; empty for a mesh made at run time.
  const std::string& Path() const { return path; }

  const MeshData& Data() const { return data; }
  /// The same, to change it. Ask again for each change.
  MeshData& Edit();
  /// Differs for each mesh and after each change. Who keeps what follows from the shape renews it then.
  uint32_t Edition() const { return edition; }

  size_t PartCount() const { return std::max<size_t>(data.parts.size(), 1); }
  MeshData::Part Part(size_t index) const;
  /// The space around all that a bone moves, as seen from the bone at rest. A rigid mesh counts as one bone.
  const std::vector<Box>& BoneBounds() const;

  /// The first of a triangle's three places in the indices. Each bit of the surface, at rest, is equally likely.
  size_t RandomTriangle(Random& random) const;

  /// For the drawing code: makes it the mesh whose triangles are drawn.
  void Bind() const;

 private:
  static inline uint32_t lastEdition = 0;
  uint32_t edition = ++lastEdition;
  MeshData data;
  std::string path;
  mutable std::vector<Box> boneBounds;  // empty until asked for
  mutable std::vector<float> areas;     // of the triangles up to each one
  struct Card;
  std::unique_ptr<Card> card;  // its copy on the graphics card
};

/// Template data names a mesh by its resource path.
template <>
struct LinkText<std::shared_ptr<Mesh>> {
  static std::string Read(std::shared_ptr<Mesh>& mesh, const std::string& path, Object*) {
    mesh = path.empty() ? nullptr : Mesh::Load(path);
    return "";
  }
  static std::string Write(const std::shared_ptr<Mesh>& mesh, const Object*) { return mesh ? mesh->Path() : ""; }
};
