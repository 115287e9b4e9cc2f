#include "dog/body/physics/Unbouncable.h"

#include "core/space/RaycastUtil.h"
#include "engine/physics/Body.h"
#include "engine/scene/World.h"

COMPONENT(Unbouncable)
COMPONENT(UnbouncableDog)

/// Whether there was a bounce to stop.
static bool StopBounce(Body& body) {
  const Vector3 velocity = body.Velocity();
  if (!(velocity.y > 0 && velocity.y <= body.mass)) return false;
  body.SetVelocity({velocity.x, 0, velocity.z});
  return true;
}

void Unbouncable::Created() {
  rb = object->Get<Body>();
}

void Unbouncable::Touched(const Contact& contact) {
  if (rb && StopBounce(*rb)) activeCollisions.push_back(contact.other.object);
}

/// Once: an object is listed for each of the body's colliders that met it.
static void Forget(std::vector<Ref<Object>>& touched, Collider& other) {
  const auto found = std::ranges::find(touched, Ref<Object>(other.object));
  if (found != touched.end()) touched.erase(found);
}

void Unbouncable::TouchEnded(Collider& other) {
  Forget(activeCollisions, other);
}

void Unbouncable::TriggerEntered(Collider& other) {
  if (other.object->layer == Layers::flyzoneLayer) activeTriggerCollisions.push_back(other.object);
}

void Unbouncable::TriggerLeft(Collider& other) {
  Forget(activeTriggerCollisions, other);
}

void Unbouncable::EachStep() {
  for (std::vector<Ref<Object>>* touched : {&activeCollisions, &activeTriggerCollisions})
    std::erase_if(*touched, [](const Ref<Object>& other) { return !other; });
  if (rb && !activeCollisions.empty() && activeTriggerCollisions.empty()) StopBounce(*rb);
}

void UnbouncableDog::Created() {
  rb = object->Get<Body>();
}

void UnbouncableDog::Touched(const Contact&) {
  if (rb && StopBounce(*rb)) lastCollisionFrame = object->world.clock.frameNumber;
}

void UnbouncableDog::EachStep() {
  if (!lastCollisionFrame) return;
  const bool isWatched = object->world.clock.frameNumber <= *lastCollisionFrame + uint64_t(unbouncableFrameCount);
  if (!isWatched || !StopBounce(*rb)) lastCollisionFrame.reset();
}
