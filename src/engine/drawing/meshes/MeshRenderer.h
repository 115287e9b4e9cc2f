#pragma once
#include "engine/base/Random.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/meshes/MeshList.h"

/// Shows a mesh where its object is. A mesh with bones follows the objects of the same names instead, each of which may
/// carry a physical body; bones without an object stay with this one.
class MeshRenderer : public Renderer {
 public:
  std::shared_ptr<Mesh> mesh;
  /// One for each part of the mesh; labels without one are not drawn. Keep a copy of the list to bring back later what
  /// it wears now.
  std::vector<std::shared_ptr<Material>> materials;
  std::optional<Vector2> tiling, offset;  // in place of those of its materials
  Ref<Object> skeleton;                   // where the bones are looked for; here and below when empty
  bool castsShadows = true;
  bool showsShadows = true;  // of other things
  FIELDS_AND(Renderer, mesh, materials, tiling, offset, skeleton, castsShadows, showsShadows)

  /// The material of a part for this renderer alone. It is copied when it is first asked for.
  Material& Own(size_t part = 0);

  /// The object that a bone follows, by the bone's place in the mesh, and a way to choose another.
  Ref<Object> Bone(size_t index);
  void SetBone(size_t index, Ref<Object> bone);
  /// Looks for the bones once more, after objects were added or renamed.
  void FindBones();

  /// A place on its skin as it is now, bent and stretched, every piece of the skin being equally likely.
  struct SkinPoint {
    Vector3 position, normal;
  };
  SkinPoint RandomSkinPoint(Random& random);

  std::optional<Box> Bounds() override;
  void DrawMeshes(MeshList& list) override;
  bool CastsShadows() const override { return castsShadows; }

 private:
  /// Where the bones are, or the object itself.
  const std::vector<Pose>& Poses();
  Vector3 SkinVertex(uint32_t index) const;

  static inline uint32_t lastNumber = 0;
  const uint32_t number = ++lastNumber;  // by which its own materials know it
  std::vector<Ref<Object>> bones;
  std::vector<Pose> poses;
  const Mesh* bonesOf = nullptr;  // the mesh for which the bones were looked for
  std::optional<Box> bounds;      // most things lie still, and keep theirs
  uint32_t boundsOf = 0;          // the edition of the mesh that they are for; 0 once it has moved
};
