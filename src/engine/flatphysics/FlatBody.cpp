/*
 * Keeps an object in the scene and a Box2D body in step. Follow carries changes by the game into
 * the body, creating it when the FlatWorld above is another one, and Lead carries the body's
 * motion back. Lead remembers what it has set, so that Follow can tell the game's moves from those
 * of physics.
 */
#include "engine/flatphysics/FlatBody.h"

#include <box2d/box2d.h>

#include "engine/flatphysics/FlatWorld.h"
#include "engine/scene/Scene.h"

COMPONENT(FlatBody)

static constexpr float degree = pi / 180;

void FlatBody::Enabled() {
  object->world.Get<FlatPhysics>().bodies.push_back(this);
  // Comes first because it may create the body that is then switched on.
  Follow();
  if (body) body->SetEnabled(true);
}

void FlatBody::Disabled() {
  std::erase(object->world.Get<FlatPhysics>().bodies, Ref(this));
  if (body) body->SetEnabled(false);
}

void FlatBody::Removed() {
  Leave();
}

void FlatBody::Leave() {
  if (!body) return;
  b2Body* const old = body;
  // Must come before the body is destroyed, as it still reads the body; it also clears the
  // pointer, hence the copy.
  Detach();
  old->GetWorld()->DestroyBody(old);
}

/// Forgets the Box2D body, which is about to go.
void FlatBody::Detach() {
  FlatCollider::DetachAll(*body);
  body = nullptr;
  world = nullptr;
}

/// Joins the FlatWorld above and goes where the game has put the object.
void FlatBody::Follow() {
  const Ref<FlatWorld> above = object->GetAbove<FlatWorld>();
  const bool isNew = above != world;
  if (isNew) {
    Leave();
    // Has to follow Leave, which may clear the world.
    world = above;
    b2BodyDef given;
    given.userData.pointer = reinterpret_cast<uintptr_t>(this);
    given.type = b2_dynamicBody;
    if (world) body = world->world->CreateBody(&given);
  }
  if (!body) return;
  body->SetLinearDamping(drag);
  body->SetAngularDamping(angularDrag);
  if (body->GetMass() != mass) SetWeight();

  const Vector3 position = object->Position();
  const Quaternion rotation = object->Rotation();
  // Without this, a resting body would be woken again and again.
  if (!isNew && position == lastPosition && rotation == lastRotation) return;
  const Pose plane = world->Plane();
  const Vector3 at = plane.Inward(position);
  const Quaternion turn = plane.rotation.Inverse() * rotation;
  if (!at.IsFinite()) return;
  // Box2D knows just two coordinates, so the third waits here for Lead.
  depth = at.z;
  // Keeps the turn about the plane's normal: for a quarter turn z and w are equal, and twice 45
  // degrees gives 90.
  body->SetTransform({at.x, at.y}, 2 * std::atan2(turn.z, turn.w));
  body->SetAwake(true);
}

/// Moves the object to where physics has brought the body.
void FlatBody::Lead() {
  if (!body || !body->IsAwake()) return;
  const Pose plane = world->Plane();
  const b2Vec2 at = body->GetPosition();
  object->SetPosition(plane.Outward(Vector3{at.x, at.y, depth}));
  object->SetRotation(plane.rotation * Quaternion::About({0, 0, 1}, body->GetAngle() / degree));
  // Read back from the object, because Follow compares exactly and the stored values may be
  // rounded.
  lastPosition = object->Position();
  lastRotation = object->Rotation();
}

void FlatBody::SetWeight() {
  body->ResetMassData();  // as its shapes would weigh at 1 kg a square metre
  b2MassData weight;
  body->GetMassData(&weight);
  // The inertia grows with the mass: if the shapes weigh 4 with inertia 2, a mass of 1 gets 0.5.
  // Without shapes it is 0, and torque does not turn the body.
  weight.I = weight.mass > 0 ? weight.I * mass / weight.mass : 0;
  weight.mass = mass;
  body->SetMassData(&weight);
}

Vector2 FlatBody::Velocity() const {
  return body ? Vector2{body->GetLinearVelocity().x, body->GetLinearVelocity().y} : Vector2{};
}
void FlatBody::SetVelocity(Vector2 velocity) {
  if (body) body->SetLinearVelocity({velocity.x, velocity.y});
}
float FlatBody::Spin() const {
  return body ? body->GetAngularVelocity() / degree : 0;
}
void FlatBody::AddImpulse(Vector2 impulse) {
  if (body) body->ApplyLinearImpulseToCenter({impulse.x, impulse.y}, true);
}
void FlatBody::AddTorque(float torque) {
  if (body) body->ApplyTorque(torque, true);
}
