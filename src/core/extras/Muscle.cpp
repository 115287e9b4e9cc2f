#include "core/extras/Muscle.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"

COMPONENT(Muscle)

static Ref<Body> Attach(const Ref<Object>& point, const Ref<Body>& to) {
  if (!point || !to) return nullptr;
  const Ref<Body> body = point->Add<Body>();
  body->mass = 10;
  body->angularDrag = 0;
  point->Add<Joint>()->settings = JointSettings::Fixed(to);
  return body;
}

void Muscle::Created() {
  muscleBodyA = Attach(attachmentPointA, bodyA);
  muscleBodyB = Attach(attachmentPointB, bodyB);
}

void Muscle::EachFrame() {
  const Input& input = object->world.Get<Input>();
  if (input.IsDown(expandKey)) Expand();
  if (input.IsDown(contractKey)) Contract();
}

void Muscle::Move(float force) {
  if (!muscleBodyA || !muscleBodyB) return;
  const Vector3 apart = (attachmentPointA->Position() - attachmentPointB->Position()).Normalized();
  muscleBodyA->AddForce(apart * force);
  muscleBodyB->AddForce(apart * -force);
}
