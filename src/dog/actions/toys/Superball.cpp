#include "dog/actions/toys/Superball.h"

#include "core/objects/ObjectUtil.h"
#include "dog/body/physics/Unbouncable.h"
#include "engine/physics/Body.h"

COMPONENT(Superball)
COMPONENT(InteractableSuperball)

void Superball::ApplyThrowMultiplier() {
  Body& body = *object->Get<Body>();
  body.SetVelocity(body.Velocity() * throwMultiplier);
}

void Superball::ApplyBiteMultiplier(Vector3 biteVector) {
  object->Get<Body>()->AddImpulse(biteVector.Normalized() * biteImpulse);
}

void Superball::Touched(const Contact& contact) {
  Bounce(contact.impulse.Length());
}

void Superball::Bounce(float impulse) {
  const bool isHard = impulse >= minVel;
  const int round = windDownBounce + zeroMultBounce;
  if (isHard && currentBounceNum >= round) currentBounceNum = 0;
  if (isHard && currentBounceNum < windDownBounce) {
    const float boost = 1 + bounceMultiplierMax * float(windDownBounce - currentBounceNum) / float(windDownBounce);
    Body& body = *object->Get<Body>();
    const float speed = body.Velocity().Length();
    body.SetVelocity(body.Velocity().Normalized() * std::max(std::min(boost * speed, trueMaxVel), speed));
  }
  currentBounceNum = std::min(currentBounceNum + 1, round);
}

void InteractableSuperball::OnRegisteredComponentsAdded() {
  ObjectUtil::RemoveAllComponents<Unbouncable>(object);
}

void InteractableSuperball::OnObjectGrabbedByPlayer() {
  InteractableBase::OnObjectGrabbedByPlayer();
  Ball().StopBounce();
}

void InteractableSuperball::OnObjectGrabbedByDog(Ref<Object> dog) {
  InteractableBase::OnObjectGrabbedByDog(dog);
  Ball().StopBounce();
}

void InteractableSuperball::OnObjectThrownByDog(Ref<Object>) {
  Ball().InitiateBounce();
  Ball().ApplyThrowMultiplier();
}
