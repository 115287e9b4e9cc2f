/*
 * Steps the Box2D worlds and tells bodies what they met. In FlatPhysics::Step the bodies and
 * colliders follow first, then the worlds step, then the bodies lead, and contacts are told last.
 * Until then the meetings wait in the Listener.
 */
#include "engine/flatphysics/FlatWorld.h"

#include <box2d/box2d.h>

#include "engine/scene/Scene.h"

COMPONENT(FlatWorld)

/// Notes who met during a step. They are told when it is over, when bodies can come and go again.
struct FlatWorld::Listener : b2ContactListener {
  struct Meeting {
    Ref<FlatCollider> one, other;
    b2Vec2 point;
  };
  std::vector<Meeting> meetings;

  void BeginContact(b2Contact* contact) override {
    b2WorldManifold where;
    contact->GetWorldManifold(&where);
    const auto Of = [](b2Fixture* fixture) { return reinterpret_cast<FlatCollider*>(fixture->GetUserData().pointer); };
    // Boxes that meet flat have two contact points, of which the first stands for both.
    meetings.push_back({Of(contact->GetFixtureA()), Of(contact->GetFixtureB()), where.points[0]});
  }
};

// Box2D keeps a bare pointer to the listener, which is declared before the world and so outlives
// it.
FlatWorld::FlatWorld() : listener(std::make_unique<Listener>()), world(std::make_unique<b2World>(b2Vec2(0, 0))) {
  world->SetContactListener(listener.get());
  const b2BodyDef still;
  ground = world->CreateBody(&still);
}

FlatWorld::~FlatWorld() = default;

void FlatWorld::Enabled() {
  object->world.Get<FlatPhysics>().worlds.push_back(this);
}

void FlatWorld::Disabled() {
  std::erase(object->world.Get<FlatPhysics>().worlds, Ref(this));
}

void FlatWorld::Removed() {
  // The pointers are cleared before Box2D's bodies go. The ground has no FlatBody in its user
  // data, hence the test for null.
  FlatCollider::DetachAll(*ground);
  for (b2Body* one = world->GetBodyList(); one; one = one->GetNext())
    if (auto* const body = reinterpret_cast<FlatBody*>(one->GetUserData().pointer)) body->Detach();
}

void FlatWorld::Step(float seconds) {
  world->SetGravity({gravity.x, gravity.y});
  world->Step(seconds, 8, 3);
}

void FlatWorld::TellContacts() {
  const Pose plane = Plane();
  // Emptied before anybody is told, so that no handler changes the list under the loop.
  for (const Listener::Meeting& meeting : std::exchange(listener->meetings, {})) {
    const Vector3 point = plane.Outward(Vector3{meeting.point.x, meeting.point.y, 0});
    const auto TellBody = [&](const Ref<FlatCollider>& own, const Ref<FlatCollider>& other) {
      // An earlier handler may have removed either collider, and what stands still has no body to
      // tell.
      const Ref<FlatBody> body = own ? own->object->GetAbove<FlatBody>() : nullptr;
      if (body && other) body->touched({own, other, point});
    };
    TellBody(meeting.one, meeting.other);
    TellBody(meeting.other, meeting.one);
  }
}

// --- all of them

void FlatPhysics::Step(float seconds) {
  // Bodies go first, for a collider's Follow reads its body's world and Box2D body.
  for (const Ref<FlatBody>& body : bodies) body->Follow();
  for (const Ref<FlatCollider>& collider : colliders) collider->Follow();
  for (const Ref<FlatWorld>& world : worlds) world->Step(seconds);
  for (const Ref<FlatBody>& body : bodies) body->Lead();
  for (const Ref<FlatWorld>& world : std::vector(worlds))  // who is told may change anything
    if (world) world->TellContacts();
}

std::vector<Ref<FlatCollider>> FlatPhysics::At(Vector3 point, uint32_t layers) const {
  std::vector<Ref<FlatCollider>> found;
  // Layer 3 is asked for by bit 3: 8 >> 3 & 1 is 1.
  for (const Ref<FlatCollider>& collider : colliders)
    if (layers >> collider->object->layer & 1 && collider->Covers(point)) found.push_back(collider);
  return found;
}
