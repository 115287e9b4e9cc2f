#include "dog/body/hub/TightSpot.h"

#include "core/util/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

COMPONENT(TightSpot)

void TightSpot::Escape(Object& dog) {
  const Ref<TightSpot> spot = dog.GetOrAdd<TightSpot>();
  spot->own = dog.GetAllBelow<Collider>(Include::All);
  for (const Ref<Collider>& thing : dog.world.Get<Physics>().CollidersNear(
           spot->Surroundings(0.2f), {.layers = MaskOf(Layers::placedPhysicsObjectLayer), .triggers = false})) {
    if (std::ranges::count(spot->things, thing)) continue;
    spot->things.push_back(thing);
    spot->LetThrough(*thing);
  }
}

void TightSpot::EachFrame() {
  const Box near = Surroundings(1);  // a step back is no way out
  std::erase_if(things, [&](const Ref<Collider>& thing) {
    if (thing && near.Meets(thing->Bounds())) return false;
    if (thing) LetThrough(*thing, false);
    return true;
  });
  if (things.empty()) Remove();
}

/// The dog with so many metres all around.
Box TightSpot::Surroundings(float margin) const {
  std::optional<Box> all;
  for (const Ref<Collider>& part : own)
    if (part) all = all ? all->Around(part->Bounds()) : part->Bounds();
  return all ? Box{all->centre, all->half + Vector3{margin, margin, margin}} : Box{};
}

void TightSpot::LetThrough(Collider& thing, bool letThrough) const {
  for (const Ref<Collider>& part : own)
    if (part) object->world.Get<Physics>().Ignore(*part, thing, letThrough);
}
