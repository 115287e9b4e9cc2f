/*
 * Drives bodies through one piece of pipe by impulses in each physics step. TriggerStays decides
 * who is moved and how strongly; Launch reports the root to the pipe, limits the speed and pushes.
 * Nothing is moved unless Begin found a pipe above.
 */
#include "home/pipes/PipeFlyZone.h"

#include "core/objects/ObjectConnectionsManager.h"
#include "core/util/Tags.h"
#include "dog/body/physics/Gravboost.h"
#include "engine/physics/Collider.h"
#include "home/pipes/Pipe.h"

COMPONENT(PipeFlyZone)

static bool IsLaunchable(const Object& root) {
  static constexpr std::string_view launchables[] = {Tags::POOP,        Tags::EGG,        Tags::TOY,      Tags::FOOD,
                                                     Tags::DIRT_CLUMP,  Tags::CAPSULE,    Tags::DOG_CORE, Tags::COCOON,
                                                     Tags::SEED_PACKET, Tags::DEN_UPGRADE};
  const bool holdsEgg = root.tag == Tags::CLICKABLE_OBJECT && root.Child(0) && root.Child(0)->tag == Tags::EGG;
  return holdsEgg || std::ranges::count(launchables, root.tag);
}

void PipeFlyZone::Begin() {
  pipeRef = object->GetAbove<Pipe>();
}

Vector3 PipeFlyZone::Way() const {
  // For an elbow entered Left and left Up, the reversed air goes Right, back out of the way in.
  return pipeRef->DefaultDirection() ? DirectionOf(segmentDir) : -DirectionOf(prevSegmentDir);
}

void PipeFlyZone::TriggerStays(Collider& other) {
  Object& root = other.object->Root();
  const Ref<Body> body = other.OwnBody();
  if (!pipeRef) return;
  if (root.tag == Tags::DOG) {
    if (body) Launch(*body, 1, 10);
    return;
  }
  // The stream would tear from a dog's mouth what it carries.
  if (!IsLaunchable(root) || ObjectConnectionsManager::IsObjectGrabbedByAnyDog(&root)) return;
  if (!body) return Log::Error("Attempting to launch an object without an easily accessible rigidbody.");
  // The mass cancels out: at normal size 1 kg gets 20 N and 5 kg get 100 N, both 20 m/s2 by
  // default.
  Launch(*body, (other.object->Get<Gravboost>() ? 2 : 1) * body->mass / 10, 100);
}

void PipeFlyZone::Launch(Body& body, float share, float secondShare) const {
  // This comes before Way() is read for the impulse, because the report can turn an empty pipe
  // round.
  pipeRef->OnObjectInStream(body.object->Root(), Dot(body.Velocity(), Way()) < 0);
  // Half the size doubles the push, while a larger pipe keeps the plain one.
  const float narrowness = std::max(1 / pipeRef->scaleFactor, 1.f);
  const Vector3 impulse = Way() * (gravMultiplier * narrowness * share * StepSeconds());
  // The limit comes before the push, so a body can leave this step slightly faster than topSpeed.
  if (const float speed = body.Velocity().Length(); speed > topSpeed)
    body.SetVelocity(body.Velocity() * (topSpeed / speed));
  body.AddImpulse(impulse);
  if (body.Velocity().Length() < magnitudeMin && !Pipe::IsObjectBeingGrabbed(body.object->Root()))
    body.AddImpulse(impulse * secondShare);
}
