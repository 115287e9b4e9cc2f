#include "home/pipes/PipeTriggers.h"

#include "core/objects/ObjectID.h"
#include "core/util/Tags.h"
#include "engine/physics/Collider.h"
#include "home/pipes/Pipe.h"

COMPONENT(PipeEntryExitTrigger)
COMPONENT(PipeLandingZone)

void PipeEntryExitTrigger::TriggerEntered(Collider& other) {
  const Object& root = other.object->Root();
  if (other.IsTrigger() || (root.tag != Tags::DOG && !root.Get<ObjectID>())) return;
  object->GetAbove<Pipe>()->OnObjectInEntrance(*other.object, object->Get<Collider>());
}

void PipeLandingZone::TriggerEntered(Collider& other) {
  const Ref<Object> root = &other.object->Root();
  if (root->tag != Tags::DOG || std::ranges::count(uniqueDogs, root)) return;
  uniqueDogs.push_back(root);
  ++dogCount;
}
