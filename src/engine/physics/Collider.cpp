#include "engine/physics/Collider.h"

#include "engine/physics/Simulation.h"

Collider::Collider() : core(std::make_unique<ColliderCore>(*this)) {}
Collider::~Collider() = default;

void Collider::Enabled() {
  object->world.Get<Physics>().simulation->Add(*this);
}

void Collider::Disabled() {
  if (core->simulation) core->simulation->Remove(*this);
}

void Collider::MakeTrigger(bool on) {
  if (isTrigger == on) return;
  Disabled();
  isTrigger = on;
  if (IsActive() && !core->simulation) Enabled();  // those who were told that it left may have done anything
}

void Collider::Reshape() {
  core->shape.reset();
  if (core->simulation) core->simulation->Refit(*this);
}

Ref<Body> Collider::OwnBody() const {
  if (core->simulation) core->simulation->Settle();
  return core->body ? &core->body->body : nullptr;
}

Box Collider::Bounds() const {
  if (core->simulation) core->simulation->Settle();
  const btTransform place = core->WorldPlace();
  btVector3 low, high;
  core->shape->getAabb(place, low, high);
  return Box::FromCorners(FromBullet(low), FromBullet(high));
}

Vector3 Collider::NearestOnBounds(Vector3 point) const {
  const Box bounds = Bounds();
  return Most(bounds.Low(), Least(point, bounds.High()));
}
