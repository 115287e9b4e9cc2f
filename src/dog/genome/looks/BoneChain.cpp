/*
 * Finds or makes an object for each bone of the mesh in turn, then lets the renderer look them up.
 */
#include "dog/genome/looks/BoneChain.h"

#include "engine/drawing/meshes/MeshRenderer.h"

COMPONENT(BoneChain)

void BoneChain::Created() {
  const Ref<MeshRenderer> renderer = object->Get<MeshRenderer>();
  if (!renderer || !renderer->mesh) return;
  Ref<Object> above = object;
  Vector3 from;
  for (const MeshData::Bone& bone : renderer->mesh->Data().bones) {
    Ref<Object> here = object->FindBelow(bone.name);
    if (!here) {
      here = object->world.Make(bone.name, above);
      // Subtracting the previous bone's start turns this one into an offset from its parent.
      here->SetLocalPosition(bone.from - from);
    }
    above = here;
    from = bone.from;
  }
  renderer->FindBones();
}
