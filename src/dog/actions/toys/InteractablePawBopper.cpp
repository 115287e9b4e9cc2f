#include "dog/actions/toys/InteractablePawBopper.h"

#include "core/util/Tags.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "presentation/audio/CollisionSound.h"

COMPONENT(InteractablePawBopper)
COMPONENT(BopperTriggerArea)

static constexpr float bopRampTime = 0.05f, bopPushTime = 0.15f, bopRestTime = 2.5f;

void InteractablePawBopper::Begin() {
  const Ref<CollisionSound> sound = bopBody->object->GetOrAdd<CollisionSound>();
  sound->SetCustomCollisionSound(bopperHitSound, "", customHitMinVelocity, customHitMaxVelocity);
}

void InteractablePawBopper::OnDogInTriggerArea(const Collider& part) {
  if (!currentBopRoutine && object->world.random.Chance(bopCheckChance))
    Bop(bopBody->Position() - part.object->Position());
}

void InteractablePawBopper::Bop(std::optional<Vector3> customBopVector) {
  if (currentBopRoutine) return;
  const Vector3 direction = customBopVector.value_or(bopForceTransform->Rotation() * Vector3{0, 0, -1});
  currentBopRoutine = Run(BopRoutine(direction * bopForce));
}

Routine InteractablePawBopper::BopRoutine(Vector3 force) {
  for (float left = bopRampTime; left > 0;) {
    left -= StepSeconds();
    bopBody->AddForceAt(force * (std::max(left, 0.f) / bopRampTime), bopForceTransform->Position());
    co_await NextStep();
  }
  for (float left = bopPushTime; left > 0; left -= StepSeconds()) {
    bopBody->AddForceAt(force, bopForceTransform->Position());
    co_await NextStep();
  }
  co_await Seconds(bopRestTime);
}

void BopperTriggerArea::TriggerStays(Collider& other) {
  if (other.object->Root().tag == Tags::DOG) object->GetAbove<InteractablePawBopper>()->OnDogInTriggerArea(other);
}
