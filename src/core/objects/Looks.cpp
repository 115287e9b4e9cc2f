#include "core/objects/Looks.h"

#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/World.h"

static void CopyLooks(const Object& from, Object& to) {
  for (const Ref<MeshRenderer>& original : from.GetAll<MeshRenderer>()) {
    if (!original->IsEnabled()) continue;
    const Ref<MeshRenderer> copy = to.Add<MeshRenderer>();
    copy->mesh = original->mesh;
    copy->materials = original->materials;
    copy->skeleton = &to.Root();
  }
  for (const Ref<Object>& child : from.Children()) {
    if (!child->IsActiveItself()) continue;
    const Ref<Object> part = to.world.Make(child->name, &to);
    part->SetLocalPose(child->LocalPose());
    CopyLooks(*child, *part);
  }
}

Ref<Object> LookOf(const Object& model) {
  const Ref<Object> look = model.world.Make("Look");
  CopyLooks(model, *look);
  return look;
}

Ref<Object> LookOf(World& world, const Template& recipe) {
  const Ref<Object> asleep = world.Make("Pattern");
  asleep->Deactivate();
  const Ref<Object> model = world.Make(recipe, {}, asleep);
  const Ref<Object> look = LookOf(model ? *model : *asleep);
  asleep->Remove();
  return look;
}
