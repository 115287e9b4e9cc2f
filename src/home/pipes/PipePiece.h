#pragma once
#include "engine/drawing/meshes/Material.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

class Mesh;
class PipeFlyZone;

/// One piece of a pipe: a slippery square shell of boxes, shown as a tube of tinted glass.
///
/// A straight piece leads along its own y, and so does an entrance, towards its room. An elbow is entered from its y
/// and left along its z.
class PipePiece : public Component {
 public:
  enum class Shape { Straight, Long, Elbow, Entrance };
  Shape shape = Shape::Straight;
  Ref<PipeFlyZone> flyZone;
  std::vector<std::shared_ptr<Material>> potentialMaterials;  // of its glass; one is drawn
  std::shared_ptr<Material> collarMaterial;
  // Of an entrance.
  Ref<Object> entranceCenter;
  Ref<Collider> entryTriggerCollider;
  Ref<Collider> exitTriggerCollider;  // at its other end; awake in a pipe of one piece
  FIELDS(shape, flyZone, potentialMaterials, collarMaterial, entranceCenter, entryTriggerCollider, exitTriggerCollider)

  /// Makes the shell. A collar hides the seam to the piece before it.
  void Assemble(bool hasPieceBefore);
  /// Around the shell.
  Box Bounds() const { return {object->Position() + bounds.centre, bounds.half}; }

 private:
  void AddRing(const Pose& at, float back, float ahead);
  void Show(const char* name, const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material, float y);

  Box bounds;  // from its position
};
