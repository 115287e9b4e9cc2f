#include "dog/body/hub/TightSpot.h"

#include "core/space/BoundingBoxComponent.h"
#include "core/util/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

COMPONENT(TightSpot)

static Box Around(Object& dog, float margin) {
  const Box& box = dog.GetOrAdd<BoundingBoxComponent>()->CurrentBox();
  return {box.centre, box.half + Vector3{margin, margin, margin}};
}

void TightSpot::Escape(Object& dog) {
  const Ref<TightSpot> spot = dog.GetOrAdd<TightSpot>();
  spot->own = dog.GetAllBelow<Collider>(Include::All);
  for (const Ref<Collider>& thing : dog.world.Get<Physics>().CollidersNear(
           Around(dog, 0.2f), {.layers = MaskOf(Layers::placedPhysicsObjectLayer), .triggers = false})) {
    if (std::ranges::count(spot->things, thing)) continue;
    spot->things.push_back(thing);
    spot->LetThrough(*thing, true);
  }
}

void TightSpot::EachFrame() {
  const Box near = Around(*object, 1);  // a step back is no way out
  std::erase_if(things, [&](const Ref<Collider>& thing) {
    if (thing && near.Meets(thing->Bounds())) return false;
    if (thing) LetThrough(*thing, false);
    return true;
  });
  if (things.empty()) Remove();
}

void TightSpot::LetThrough(Collider& thing, bool letThrough) const {
  for (const Ref<Collider>& part : own)
    if (part) object->world.Get<Physics>().Ignore(*part, thing, letThrough);
}
