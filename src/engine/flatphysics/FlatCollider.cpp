/*
 * Keeps a Box2D fixture for colliders that lie in a FlatWorld, and finds whether a point lies on a
 * collider. FlatPhysics calls Follow before its worlds step: it looks up the carrier, has FitIn
 * work out the shape there, and makes a new fixture if either has changed. Covers asks the
 * object's pose alone, so it needs no fixture.
 */
#include "engine/flatphysics/FlatCollider.h"

#include <box2d/box2d.h>

#include "engine/flatphysics/FlatWorld.h"
#include "engine/scene/Scene.h"

COMPONENT(FlatCollider)

void FlatCollider::Enabled() {
  object->world.Get<FlatPhysics>().colliders.push_back(this);
}

void FlatCollider::Disabled() {
  std::erase(object->world.Get<FlatPhysics>().colliders, Ref(this));
  if (fixture) fixture->GetBody()->DestroyFixture(fixture);
  Detach();
}

// Only forgets the fixture. Whoever calls this has destroyed it, or is about to lose it with its
// body.
void FlatCollider::Detach() {
  fixture = nullptr;
  carrier = nullptr;
}

/// Before a Box2D body goes, with all its fixtures. Their objects may hang elsewhere by now.
void FlatCollider::DetachAll(b2Body& carrier) {
  for (b2Fixture* one = carrier.GetFixtureList(); one; one = one->GetNext())
    reinterpret_cast<FlatCollider*>(one->GetUserData().pointer)->Detach();
}

bool FlatCollider::Covers(Vector3 point) const {
  const Vector3 inside = object->WorldPose().Inward(point);
  const Vector2 away = Vector2{inside.x, inside.y} - centre;
  if (shape == Shape::Box) return std::abs(away.x) <= half.x && std::abs(away.y) <= half.y;
  return away.Length() <= radius;
}

/// Made from the poses between the two alone, so that it stays the same to the last bit while the carrier moves.
FlatCollider::Fit FlatCollider::FitIn(const Object& carrier) const {
  Pose pose{{centre.x, centre.y, 0}};
  // Climbs to the carrier, which has to be this object or one above it.
  for (const Object* place = object; place != &carrier; place = &*place->Parent())
    pose = place->LocalPose().Outward(pose);
  // The scale goes into the numbers, as a Box2D body has none: a radius of 0.5 at 2 by 3 becomes
  // 1.5, by the larger side. For a quarter turn z equals w, which gives pi / 2.
  const Vector3 size = carrier.Scale(), at = size * pose.position, scale = size * pose.scale;
  const float x = std::abs(scale.x), y = std::abs(scale.y), angle = 2 * std::atan2(pose.rotation.z, pose.rotation.w);
  return {shape, {at.x, at.y}, {half.x * x, half.y * y}, radius * std::max(x, y), angle};
}

/// Joins what carries the collider now, in its present size.
void FlatCollider::Follow() {
  const Ref<FlatBody> body = object->GetAbove<FlatBody>();
  const Ref<FlatWorld> world = body ? body->world : object->GetAbove<FlatWorld>();
  const Ref<Component> wanted = body ? Ref<Component>(body) : Ref<Component>(world);
  const Fit wantedFit = world ? FitIn(*wanted->object) : Fit();
  // An unchanged fixture stays, because a new one would begin all its contacts again.
  if (fixture && carrier == wanted && fit == wantedFit) return;
  if (fixture) fixture->GetBody()->DestroyFixture(fixture);
  Detach();
  // Without a size there is no fixture, and the next step tries again.
  const bool hasSize = shape == Shape::Box ? wantedFit.half.x > 0 && wantedFit.half.y > 0 : wantedFit.radius > 0;
  if (!world || !hasSize) return;
  carrier = wanted;
  fit = wantedFit;

  const b2Vec2 at(fit.centre.x, fit.centre.y);
  // These can live on the stack, as CreateFixture copies the shape.
  b2CircleShape circle;
  b2PolygonShape box;
  b2ChainShape bowl;
  b2FixtureDef given;
  if (shape == Shape::Circle) {
    circle.m_p = at;
    circle.m_radius = fit.radius;
    given.shape = &circle;
  } else if (shape == Shape::Box) {
    box.SetAsBox(fit.half.x, fit.half.y, at, fit.angle);
    given.shape = &box;
  } else {
    static constexpr int edges = 32;
    b2Vec2 corners[edges];  // clockwise, so that the inside is the solid side
    for (int i = 0; i < edges; ++i) {
      const float angle = -2 * pi * float(i) / edges;
      corners[i] = at + fit.radius * b2Vec2(std::cos(angle), std::sin(angle));
    }
    bowl.CreateLoop(corners, edges);
    given.shape = &bowl;
  }
  given.density = 1;
  given.friction = friction;
  given.restitution = bounciness;
  // DetachAll and the contact listener read this back.
  given.userData.pointer = reinterpret_cast<uintptr_t>(this);
  fixture = (body ? body->body : world->ground)->CreateFixture(&given);
  if (body) body->SetWeight();
}
