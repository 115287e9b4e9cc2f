// The shapes that colliders can have.
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <LinearMath/btConvexHullComputer.h>

#include "engine/base/Log.h"
#include "engine/drawing/meshes/MeshData.h"
#include "engine/physics/ColliderCore.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Template.h"

COMPONENT(BoxCollider)
COMPONENT(BallCollider)
COMPONENT(CapsuleCollider)
COMPONENT(MeshCollider)

/// What has no size, like something that is about to pop up, is a grain of a millimetre.
static constexpr float leastHalf = 0.0005f;

static float Size(float measure, float scale) {
  const float size = std::abs(measure * scale);
  return std::isfinite(size) ? std::max(size, leastHalf) : leastHalf;
}

void BoxCollider::SetShape(const Box& box) {
  centre = box.centre;
  half = box.half;
  Reshape();
}

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(Vector3 scale) const {
  const btVector3 size(Size(half.x, scale.x), Size(half.y, scale.y), Size(half.z, scale.z));
  auto box = std::make_unique<btBoxShape>(size);
  // The margin rounds the box off inside its size. It has to stay well below the reach of a foot's ground test.
  box->setMargin(std::min(0.02, 0.1 * size[size.minAxis()]));
  return box;
}

void BallCollider::SetShape(Vector3 newCentre, float newRadius) {
  centre = newCentre;
  radius = newRadius;
  Reshape();
}

std::unique_ptr<btCollisionShape> BallCollider::MakeShape(Vector3 scale) const {
  return std::make_unique<btSphereShape>(
      Size(radius, std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)})));
}

Vector3 CapsuleCollider::HalfSpine() const {
  const float length = std::max(height / 2 - radius, 0.f);
  return {axis == Along::X ? length : 0, axis == Along::Y ? length : 0, axis == Along::Z ? length : 0};
}

void CapsuleCollider::SetShape(Vector3 newCentre, float newRadius, float newHeight, Along newAxis) {
  centre = newCentre;
  radius = newRadius;
  height = newHeight;
  axis = newAxis;
  Reshape();
}

std::unique_ptr<btCollisionShape> CapsuleCollider::MakeShape(Vector3 scale) const {
  const float sizes[3] = {std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)};
  const int along = int(axis);
  const float thick = Size(radius, std::max(sizes[(along + 1) % 3], sizes[(along + 2) % 3]));
  const float between = std::max(Size(height, sizes[along]) - 2 * thick, 0.f);
  if (axis == Along::X) return std::make_unique<btCapsuleShapeX>(thick, between);
  if (axis == Along::Z) return std::make_unique<btCapsuleShapeZ>(thick, between);
  return std::make_unique<btCapsuleShape>(thick, between);
}

// --- meshes

/// A mesh around its own middle.
struct MeshCollider::Triangles {
  explicit Triangles(const MeshData& mesh)
      : middle(mesh.Bounds().centre), indices(mesh.indices.begin(), mesh.indices.end()) {
    for (const MeshData::Vertex& vertex : mesh.vertices) corners.push_back(ToBullet(vertex.position - middle));
    if (IsEmpty()) return;
    btIndexedMesh all;
    all.m_numTriangles = int(indices.size() / 3);
    all.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(indices.data());
    all.m_triangleIndexStride = 3 * sizeof(int);
    all.m_numVertices = int(corners.size());
    all.m_vertexBase = reinterpret_cast<const unsigned char*>(corners.data());
    all.m_vertexStride = sizeof(btVector3);
    list.addIndexedMesh(all);
  }

  bool IsEmpty() const { return indices.size() < 3; }
  /// In which Bullet finds the triangles. Convex hulls do without.
  btBvhTriangleMeshShape& Tree() {
    if (!tree) tree.emplace(&list, true);
    return *tree;
  }

  const Vector3 middle;
  std::vector<btVector3> corners;
  std::vector<int> indices;

 private:
  btTriangleIndexVertexArray list;
  std::optional<btBvhTriangleMeshShape> tree;
};

MeshCollider::MeshCollider() = default;
MeshCollider::~MeshCollider() = default;

void MeshCollider::SetShape(const MeshData& newMesh, bool convex) {
  triangles = std::make_shared<Triangles>(newMesh);
  isConvex = convex;
  Reshape();
}

MeshCollider::Triangles& MeshCollider::Mesh() const {
  static std::map<std::string, std::weak_ptr<Triangles>> loaded;
  if (triangles) return *triangles;
  std::weak_ptr<Triangles>& known = loaded[mesh];
  if (triangles = known.lock(); triangles) return *triangles;
  std::optional<MeshData> read;
  if (!mesh.empty())
    if (const auto bytes = Resources::ReadFile(mesh + ".mesh")) {
      read = MeshData::FromBytes(*bytes);
      if (!read) Log::Error("\"" + mesh + ".mesh\" is damaged; \"" + object->name + "\" gets a box to touch instead.");
    }
  known = triangles = std::make_shared<Triangles>(read.value_or(MeshData{}));
  return *triangles;
}

Vector3 MeshCollider::Middle() const {
  return centre + Mesh().middle;
}

std::unique_ptr<btCollisionShape> MeshCollider::MakeShape(Vector3 scale) const {
  Triangles& from = Mesh();
  if (from.IsEmpty()) return std::make_unique<btBoxShape>(btVector3(0.5, 0.5, 0.5));
  const auto Stretch = [](float by) { return std::copysign(Size(1, by), by); };
  const btVector3 stretch(Stretch(scale.x), Stretch(scale.y), Stretch(scale.z));
  if (!isConvex && !ColliderCore::Of(*this).body)
    return std::make_unique<btScaledBvhTriangleMeshShape>(&from.Tree(), stretch);

  std::vector<btVector3> corners;
  for (const btVector3& corner : from.corners) corners.push_back(corner * stretch);
  btConvexHullComputer hull;
  hull.compute(&corners[0].x(), sizeof(btVector3), int(corners.size()), 0, 0);
  auto shape = std::make_unique<btConvexHullShape>();
  for (int i = 0; i < hull.vertices.size(); ++i) shape->addPoint(hull.vertices[i], false);
  shape->setMargin(0.005);  // it lies around the hull
  shape->recalcLocalAabb();
  return shape;
}
