#include "engine/physics/Body.h"

#include "engine/physics/Simulation.h"
#include "engine/scene/Template.h"

COMPONENT(Body)

Body::Body() : core(std::make_unique<BodyCore>(*this)) {}
Body::~Body() = default;

void Body::Enabled() {
  object->world.Get<Physics>().simulation->Add(*this);
}

void Body::Disabled() {
  if (core->simulation) core->simulation->Remove(*this);
}

Vector3 Body::Position() const {
  return core->simulation ? FromBullet(core->Settled().ObjectPose().getOrigin()) : object->Position();
}

Quaternion Body::Rotation() const {
  return core->simulation ? FromBullet(core->Settled().ObjectPose().getRotation()) : object->Rotation();
}

/// What is pushed or moved and yet stands still may fall asleep.
static void WakeIfAsleep(BodyCore& core) {
  if (!core.isActive()) core.activate();
}

Vector3 Body::Velocity() const {
  return FromBullet(core->getLinearVelocity());
}

Vector3 Body::AngularVelocity() const {
  return FromBullet(core->getAngularVelocity());
}

void Body::SetVelocity(Vector3 velocity) {
  if (!core->Accepts(velocity, "velocity")) return;
  if (velocity != Vector3{}) WakeIfAsleep(*core);
  core->setLinearVelocity(ToBullet(velocity));
}

void Body::SetAngularVelocity(Vector3 spin) {
  if (!core->Accepts(spin, "spin")) return;
  if (spin != Vector3{}) WakeIfAsleep(*core);
  core->setAngularVelocity(ToBullet(spin));
}

void Body::MoveTo(Vector3 position, Quaternion rotation) {
  core->MoveTo(position, rotation);
}

// --- pushing it

/// A push along the world's axes; nothing for one that is zero or not finite, which must not wake the body.
static std::optional<btVector3> Push(BodyCore& core, Vector3 push, Axes axes, const char* what) {
  if (!core.Accepts(push, what) || push == Vector3{} || !core.simulation) return {};
  WakeIfAsleep(core);
  return ToBullet(axes == Axes::Own ? core.body.Rotation() * push : push);
}

void Body::AddForce(Vector3 newtons, Axes axes) {
  if (const auto push = Push(*core, newtons, axes, "force")) core->applyCentralForce(*push);
}

void Body::AddForceAt(Vector3 newtons, Vector3 point) {
  if (!core->Accepts(point, "point of force")) return;
  if (const auto push = Push(*core, newtons, Axes::World, "force"))
    core->applyForce(*push, ToBullet(point) - core->Settled().getCenterOfMassPosition());
}

void Body::AddTorque(Vector3 newtonMetres, Axes axes) {
  if (const auto push = Push(*core, newtonMetres, axes, "torque")) core->applyTorque(*push);
}

void Body::AddImpulse(Vector3 newtonSeconds, Axes axes) {
  if (const auto push = Push(*core, newtonSeconds, axes, "impulse")) core->applyCentralImpulse(*push);
}

void Body::AddImpulseAt(Vector3 newtonSeconds, Vector3 point) {
  if (!core->Accepts(point, "point of impulse")) return;
  if (const auto push = Push(*core, newtonSeconds, Axes::World, "impulse"))
    core->applyImpulse(*push, ToBullet(point) - core->Settled().getCenterOfMassPosition());
}

void Body::AddExplosion(float newtons, Vector3 centre, float radius, float upward) {
  btVector3 low, high;
  core->Settled().getAabb(low, high);
  btVector3 side = ToBullet(centre);  // the body's side that is nearest, so that it tumbles
  side.setMax(low);
  side.setMin(high);
  const Vector3 middle = FromBullet(core->getCenterOfMassPosition());
  const float share = radius > 0 ? 1 - (FromBullet(side) - centre).Length() / radius : 1;
  if (share <= 0) return;
  const Vector3 way = (middle - centre + Vector3{0, upward, 0}).Normalized();
  AddForceAt((way == Vector3{} ? Vector3{0, 1, 0} : way) * (newtons * share), FromBullet(side));
}

// --- its weight

Vector3 Body::CentreOfMass() const {
  return core->Settled().Centre();
}
void Body::SetCentreOfMass(Vector3 centre) {
  core->SetCentre(centre);
}
void Body::ResetCentreOfMass() {
  core->ResetCentre();
}
Inertia Body::CurrentInertia() const {
  if (core->simulation) core->TakeFields();  // its mass may have changed since the last step
  return core->Settled().OwnInertia();
}
void Body::SetInertia(const Inertia& inertia) {
  core->SetInertia(inertia);
}
void Body::ResetInertia() {
  core->ResetInertia();
}

// --- rest

bool Body::IsAsleep() const {
  return !core->isActive();
}
void Body::Sleep() {
  core->clearForces();
  core->setLinearVelocity({0, 0, 0});
  core->setAngularVelocity({0, 0, 0});
  core->forceActivationState(ISLAND_SLEEPING);
}
void Body::Wake() {
  core->activate(true);
}

const std::vector<Collider*>& Body::Colliders() const {
  return core->colliders;
}
