#pragma once
#include <memory>

#include "engine/physics/SurfaceMaterial.h"
#include "engine/scene/Component.h"

class Body;
class btCollisionShape;
class ColliderCore;
struct MeshData;

/// A shape that things touch. It belongs to the Body on its object or, when there is none, to the next one above; a
/// collider without any Body is scenery, which stands still until the game moves it. Shapes follow the object's scale.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  /// Used from the next contact on, so it may be changed or replaced whenever the game likes.
  SurfaceMaterial material;

  /// A trigger stops nothing; it only tells what is inside of it.
  bool IsTrigger() const { return isTrigger; }
  void MakeTrigger(bool on = true);

  /// In the object's own measures.
  Vector3 Centre() const { return centre; }

  /// The body it belongs to; none for scenery and while it is switched off.
  Ref<Body> OwnBody() const;

  /// The smallest upright box around it, also while it is switched off.
  Box Bounds() const;
  /// The point of that box that is nearest to `point`.
  Vector3 NearestOnBounds(Vector3 point) const;

  void Enabled() override;
  void Disabled() override;

 protected:
  friend class ColliderCore;

  /// The shape around its own middle, for an object of that scale, and where its middle is in the object's measures.
  virtual std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const = 0;
  virtual Vector3 Middle() const { return centre; }
  /// To be called when either has changed.
  void Reshape();

  bool isTrigger = false;
  Vector3 centre;
  FIELDS(isTrigger, material, centre)

 private:
  const std::unique_ptr<ColliderCore> core;
};

class BoxCollider : public Collider {
 public:
  Box Shape() const { return {centre, half}; }
  void SetShape(const Box& box);

 private:
  std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;
  Vector3 half{0.5f, 0.5f, 0.5f};
  FIELDS_AND(Collider, half)
};

class BallCollider : public Collider {
 public:
  float Radius() const { return radius; }
  void SetShape(Vector3 centre, float radius);

 private:
  std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;
  float radius = 0.5f;
  FIELDS_AND(Collider, radius)
};

enum class Along { X, Y, Z };

/// A cylinder with half a ball at either end.
class CapsuleCollider : public Collider {
 public:
  float Radius() const { return radius; }
  /// From its centre to that of one round end.
  Vector3 HalfSpine() const;
  /// The height includes both ends.
  void SetShape(Vector3 centre, float radius, float height, Along axis = Along::Y);

 private:
  std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;
  float radius = 0.5f, height = 2;
  Along axis = Along::Y;
  FIELDS_AND(Collider, radius, height, axis)
};

/// The triangles of a mesh. On a Body, or when asked for, it is the mesh's convex hull.
class MeshCollider : public Collider {
 public:
  MeshCollider();
  ~MeshCollider() override;
  void SetShape(const MeshData& mesh, bool isConvex = false);

 private:
  std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;
  Vector3 Middle() const override;
  struct Triangles;
  Triangles& Mesh() const;

  std::string mesh;  // resource path of a ".mesh" file
  bool isConvex = false;
  FIELDS_AND(Collider, mesh, isConvex)

  mutable std::shared_ptr<Triangles> triangles;  // the same for all that name the mesh
};
