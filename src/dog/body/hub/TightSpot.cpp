#include "dog/body/hub/TightSpot.h"

#include "core/space/BoundingBoxComponent.h"
#include "core/util/Tags.h"
#include "dog/actions/acts/MindLink.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

COMPONENT(TightSpot)

static Box Around(Object& dog, float margin) {
  const Box& box = dog.GetOrAdd<BoundingBoxComponent>()->CurrentBox();
  return {box.centre, box.half + Vector3{margin, margin, margin}};
}

void TightSpot::Escape(Object& dog) {
  if (!dog.Get<LegController>()->IsWalking()) return;
  const Ref<TightSpot> spot = dog.GetOrAdd<TightSpot>();
  if (std::exchange(spot->isOnItsWay, true)) return;
  spot->own = dog.GetAllBelow<Collider>(Include::All);
}

void TightSpot::LetThroughAround() {
  const Ref<Object> goal = object->Get<WalkController>()->GetPathingTarget();  // it may lie down on that
  for (const Ref<Collider>& thing :
       object->world.Get<Physics>().CollidersNear(Around(*object, 0.2f), {.layers = layers, .triggers = false})) {
    Object& root = thing->object->Root();
    if (&root == object || (goal && &root == &goal->Root()) || std::ranges::count(things, thing)) continue;
    if (root.tag == Tags::DOG && (MindLink(root).IsGhost() || MindLink(*object).IsGhost())) continue;  // for good
    things.push_back(thing);
    Ignore(*thing, true);
  }
}

void TightSpot::EachFrame() {
  isOnItsWay &= object->Get<LegController>()->IsWalking();
  if (isOnItsWay) LetThroughAround();
  const Box near = Around(*object, 1);  // a step back is no way out
  std::erase_if(things, [&](const Ref<Collider>& thing) {
    if (thing && near.Meets(thing->Bounds())) return false;
    if (thing) Ignore(*thing, false);
    return true;
  });
  if (!things.empty() || isOnItsWay) return;
  if (const auto dogs = GlobalIfAny<DogRegistration>()) dogs->UpdateDogCollision(*object);
  Remove();
}

void TightSpot::Ignore(Collider& thing, bool letThrough) const {
  for (const Ref<Collider>& part : own)
    if (part) object->world.Get<Physics>().Ignore(*part, thing, letThrough);
}
