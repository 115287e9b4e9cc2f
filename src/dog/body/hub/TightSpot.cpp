#include "dog/body/hub/TightSpot.h"

#include "core/util/Layers.h"
#include "core/util/Tags.h"
#include "dog/actions/acts/MindLink.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

COMPONENT(TightSpot)

static constexpr uint32_t layers =
    MaskOf(Layers::defaultLayer, Layers::placedPhysicsObjectLayer, Layers::bodyLayer, Layers::legsLayer,
           Layers::headLayer, Layers::collisionHelperLayer, Layers::collisionHelperBodyLayer);

static std::vector<Ref<Collider>> SolidParts(const Object& thing) {
  std::vector<Ref<Collider>> parts = thing.GetAllBelow<Collider>(Include::All);
  std::erase_if(parts,
                [](const Ref<Collider>& part) { return !(layers >> part->object->layer & 1) || part->IsTrigger(); });
  return parts;
}

static std::vector<Ref<Object>> WhatTouches(Object& dog) {
  static constexpr Vector3 margin{0.1f, 0.1f, 0.1f};
  std::vector<Ref<Object>> things;
  for (const Ref<Collider>& own : SolidParts(dog)) {
    const Box box = own->Bounds();
    for (const Ref<Collider>& part : dog.world.Get<Physics>().CollidersNear(
             {box.centre, box.half + margin}, {.layers = layers, .triggers = false, .except = &dog}))
      things.push_back(&part->object->Root());
  }
  return things;
}

void TightSpot::Escape(Object& dog) {
  const WalkController& walk = *dog.Get<WalkController>();
  const bool isOnWayThrough = walk.IsFollowingPath() && walk.LeadsThroughFurniture();
  const Ref<Object> goal = isOnWayThrough ? nullptr : walk.GetPathingTarget();  // it may lie down on that
  const Ref<Object> carried = dog.Get<MouthController>()->GetCarriedObject();
  for (const Ref<Object>& thing : WhatTouches(dog)) {
    if ((goal && thing == &goal->Root()) || (carried && thing == &carried->Root())) continue;
    if (thing->tag == Tags::DOG && (MindLink(*thing).IsGhost() || MindLink(dog).IsGhost())) continue;  // for good
    if (LetsThrough(*thing, dog)) continue;
    const Ref<TightSpot> spot = dog.GetOrAdd<TightSpot>();
    spot->things.push_back(thing);
    spot->Ignore(*thing, true);
  }
}

bool TightSpot::LetsThrough(Object& thing, const Object& dog) {
  const Ref<TightSpot> spot = dog.Get<TightSpot>();
  return spot && std::ranges::count(spot->things, Ref<Object>(&thing.Root()));
}

void TightSpot::EachStep() {
  const LegController& hub = *object->Get<LegController>();
  if (hub.IsWalking() || !IsInside()) return wayOut.reset();
  if (!wayOut) {
    static constexpr float depth = 5, reach = 8;  // metres; from so far below, the floor is nearer than a thing's top
    const Vector3 chest = hub.bodyFront->Position();
    const std::optional<Vector3> free =
        object->world.Get<Navigation>().NearestPoint(chest - Vector3{0, depth, 0}, reach, hub.GetBerth());
    wayOut = free ? ((*free - chest) * Vector3{1, 0, 1}).Normalized() : Vector3{};
  }
  static constexpr float speed = 1, push = 200;  // m/s, m/s2
  for (const Ref<Object>& half : {hub.bodyFront, hub.bodyBack}) {
    Body& body = *half->Get<Body>();
    if (Dot(body.Velocity(), *wayOut) < speed) body.AddForce(*wayOut * push * body.mass);
  }
}

/// With the core of either half of its trunk, in furniture. What only leans on a thing touches it with less.
bool TightSpot::IsInside() const {
  const LegController& hub = *object->Get<LegController>();
  return std::ranges::any_of(things, [&](const Ref<Object>& thing) {
    return thing && thing->tag != Tags::DOG && std::ranges::any_of(SolidParts(*thing), [&](const Ref<Collider>& part) {
             return std::ranges::any_of(std::array{hub.bodyFront, hub.bodyBack}, [&](const Ref<Object>& half) {
               return object->world.Get<Physics>().DoesMeet(*part, {half->Position(), half->Scale() * 0.33f});
             });
           });
  });
}

void TightSpot::EachFrame() {
  std::erase_if(things, [&, touching = WhatTouches(*object)](const Ref<Object>& thing) {
    if (std::ranges::count(touching, thing)) return false;
    if (thing) Ignore(*thing, false);
    return true;
  });
  if (!things.empty()) return;
  if (const auto dogs = GlobalIfAny<DogRegistration>()) dogs->UpdateDogCollision(*object);
  Remove();
}

/// All of it: in one half of a sofa a dog would hang on the other.
void TightSpot::Ignore(const Object& thing, bool letThrough) const {
  const std::vector<Ref<Collider>> own = SolidParts(*object);
  for (const Ref<Collider>& its : SolidParts(thing))
    for (const Ref<Collider>& part : own) object->world.Get<Physics>().Ignore(*part, *its, letThrough);
}
