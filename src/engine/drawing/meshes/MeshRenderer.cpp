/*
 * Ties the bones of a mesh to objects in the scene and works out from them where its skin is. The
 * bones are looked up again when the mesh has become another one; Poses then reads their places
 * afresh and marks the kept bounds as stale if something moved. Drawing, bounds and random points
 * all go through Poses first, because SkinVertex reads the stored poses as they are.
 */
#include "engine/drawing/meshes/MeshRenderer.h"

#include "engine/scene/Scene.h"

COMPONENT(MeshRenderer)

Material& MeshRenderer::Own(size_t part) {
  if (part >= materials.size()) materials.resize(part + 1);
  std::shared_ptr<Material>& material = materials[part];
  // The number tells whether the copy was made here. A renderer that was given this list of
  // materials has another number, and so makes its own copy before changing one.
  if (material && material->owner == number) return *material;
  material = material ? std::make_shared<Material>(*material) : std::make_shared<Material>();
  material->path.clear();
  material->owner = number;
  return *material;
}

// Keeps the order of the mesh's bones, so that one index serves for both. Choices made with
// SetBone are lost.
void MeshRenderer::FindBones() {
  bonesOf = mesh.get();
  bones.clear();
  const Object& top = skeleton ? *skeleton : *object;
  for (const MeshData::Bone& bone : mesh->Data().bones) bones.push_back(top.FindBelow(bone.name));
}

Ref<Object> MeshRenderer::Bone(size_t index) {
  if (bonesOf != mesh.get()) FindBones();
  return index < bones.size() ? bones[index] : nullptr;
}

void MeshRenderer::SetBone(size_t index, Ref<Object> bone) {
  // The lookup has to come first, or a later one would overwrite the choice.
  if (bonesOf != mesh.get()) FindBones();
  if (index < bones.size()) bones[index] = bone;
}

const std::vector<Pose>& MeshRenderer::Poses() {
  if (bonesOf != mesh.get()) FindBones();
  const Pose& own = object->WorldPose();
  // A mesh without bones still gets one pose, on which SkinVertex and MeshList::Add rely.
  poses.resize(std::max<size_t>(bones.size(), 1));
  const auto Put = [&](Pose& place, const Pose& now) {
    const bool isStill = place.position == now.position && place.rotation == now.rotation && place.scale == now.scale;
    if (!isStill) boundsOf = 0;
    place = now;
  };
  if (bones.empty()) Put(poses[0], own);
  // A bone without an object rides along with this one, at its place at rest.
  for (size_t i = 0; i < bones.size(); ++i)
    Put(poses[i], bones[i] ? bones[i]->WorldPose() : own.Outward(Pose{mesh->Data().bones[i].from}));
  return poses;
}

std::optional<Box> MeshRenderer::Bounds() {
  if (!mesh) return std::nullopt;
  Poses();
  // Stores the new edition and compares the old one in a single step; Poses has set the old one to
  // 0 if something moved.
  if (std::exchange(boundsOf, mesh->Edition()) == mesh->Edition()) return bounds;
  bounds.reset();
  const std::vector<Box>& boxes = mesh->BoneBounds();
  for (size_t i = 0; i < poses.size(); ++i) {
    // A box without size would only stretch the bounds to its bone.
    if (boxes[i].half == Vector3{}) continue;
    const Box box = Outward(poses[i], boxes[i]);
    bounds = bounds ? bounds->Around(box) : box;
  }
  return bounds;
}

void MeshRenderer::DrawMeshes(MeshList& list) {
  if (mesh) list.Add(*mesh, Poses(), {materials, tiling, offset, sortingOrder, showsShadows});
}

Vector3 MeshRenderer::SkinVertex(uint32_t index) const {
  const MeshData& data = mesh->Data();
  const MeshData::Vertex& vertex = data.vertices[index];
  if (data.bones.empty()) return poses[0].Outward(vertex.position);
  Vector3 position;
  for (size_t i = 0; i < 4; ++i)
    if (vertex.weight[i]) {
      // Weights are bytes that share out 255: 204 and 51 count as 0.8 and 0.2.
      const uint8_t bone = vertex.bone[i];
      position += poses[bone].Outward(vertex.position - data.bones[bone].from) * (float(vertex.weight[i]) / 255);
    }
  return position;
}

MeshRenderer::SkinPoint MeshRenderer::RandomSkinPoint(Random& random) {
  const Pose& own = object->WorldPose();
  if (!mesh || mesh->Data().indices.empty()) return {own.position, own.rotation * Vector3{0, 1, 0}};
  Poses();
  const uint32_t* corner = &mesh->Data().indices[mesh->RandomTriangle(random)];
  const Vector3 a = SkinVertex(corner[0]), b = SkinVertex(corner[1]), c = SkinVertex(corner[2]);
  float toB = random.Fraction(), toC = random.Fraction();
  // Folds the far half of the parallelogram back into the triangle, so that points stay evenly
  // spread: 0.7 and 0.6 become 0.3 and 0.4.
  if (toB + toC > 1) {
    toB = 1 - toB;
    toC = 1 - toC;
  }
  return {a + (b - a) * toB + (c - a) * toC, Cross(b - a, c - a).Normalized()};
}
