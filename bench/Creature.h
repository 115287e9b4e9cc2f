#pragma once
#include <random>

#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

/// How one creature differs from the others; every number is a factor.
struct Build {
  float scale = 1, legLength = 1, legGirth = 1, bodyLength = 1;
  bool isSimple = false;  // without tail and hips it has 15 bodies instead of 20
};

inline Build RandomBuild(int number, float smallest, float largest) {
  std::mt19937 random(number);
  const auto Between = [&](float low, float high) { return std::uniform_real_distribution<float>(low, high)(random); };
  Build build;
  build.scale = Between(smallest, largest);
  build.legLength = Between(0.7f, 1.5f);
  build.bodyLength = Between(0.7f, 1.5f);
  build.legGirth = Between(0.6f, 1.5f);
  return build;
}

/// A four-legged creature of boxes that stands by the springs in its joints. Its head points to -x.
class Creature {
 public:
  Creature(World& world, const Build& build, Vector3 place, float heading);

  void CarryWeight();

  std::vector<Body*> bodies;
  std::vector<Joint*> joints;

 private:
  Body& AddPart(const char* name, Vector3 middle, Vector3 size, float mass, Vector3 centreShift = {});
  void Link(Body& own, Body& connected, Vector3 anchor, float bend, float others, float spring, float damper);
  void AddLeg(bool isFront, float side);
  void Strengthen(Body& part);

  World& world;
  Build build;
  Ref<Object> root;
  float height = 0;  // of the middle of the trunk, at scale 1
  Body *front = nullptr, *back = nullptr;
  std::vector<Body*> legs;
};

inline constexpr float trunkLength = 1, trunkHeight = 0.9f, hipDrop = 0.16f;

inline Creature::Creature(World& world, const Build& build, Vector3 place, float heading)
    : world(world), build(build), root(world.Make("Creature")) {
  height = (0.28f + 0.28f) * build.legLength + 0.26f * build.legGirth + hipDrop;
  const float half = trunkLength * build.bodyLength;
  front = &AddPart("Front", {-half / 2, height, 0}, {half, trunkHeight, 0.9f}, 5, {-0.1f, -0.45f, 0});
  back = &AddPart("Back", {half / 2, height, 0}, {half, trunkHeight, 0.9f}, 7.5f, {0.25f, -0.35f, 0});
  for (Body* segment : {front, back}) {
    segment->maxSpin = 15;
    segment->maxTorque = 800 * build.scale * build.scale;
  }
  const float strength =
      build.scale > 1 ? 1 + 3 * (build.scale - 1) : 0.25f + 0.75f * std::max(2 * build.scale - 1, 0.25f);
  Link(*front, *back, {0, height, 0}, 20, 15, 3000 * strength, 60);
  Body& head = AddPart("Head", {-half - 0.27f, height + 0.9f, 0}, {1.2f, 1, 1.3f}, 2.2f, {0.1f, -0.4f, 0});
  Link(head, *front, {-half + 0.1f, height + 0.45f, 0}, 25, 25, 600, 10);
  if (!build.isSimple) {
    Body& tail = AddPart("Tail", {half + 0.25f, height + 0.2f, 0}, {0.5f, 0.2f, 0.2f}, 0.95f);
    Link(tail, *back, {half, height + 0.2f, 0}, 40, 40, 50, 2);
  }
  for (const bool isFront : {true, false})
    for (const float side : {-1.f, 1.f}) AddLeg(isFront, side);

  Physics& physics = world.Get<Physics>();
  for (Body* a : bodies)
    for (Body* b : bodies) physics.Ignore(*a->object->Get<Collider>(), *b->object->Get<Collider>());
  root->SetRotation(Quaternion::About({0, 1, 0}, heading));
  root->SetPosition(place);
}

/// Places and sizes are those of a creature of scale 1 that stands at the origin.
inline Body& Creature::AddPart(const char* name, Vector3 middle, Vector3 size, float mass, Vector3 centreShift) {
  const Ref<Object> object = world.Make(name, root);
  object->SetPosition(middle * build.scale);
  BoxCollider& collider = *object->Add<BoxCollider>();
  collider.SetShape({{}, size * (build.scale / 2)});
  collider.material = {.staticFriction = 0.6f, .dynamicFriction = 0.6f, .frictionCombine = Combine::Minimum};
  Body& body = *object->Add<Body>();
  body.mass = mass * build.scale;
  if (centreShift != Vector3{}) body.SetCentreOfMass(centreShift * build.scale);
  bodies.push_back(&body);
  return body;
}

/// All joints bend about the creature's sideways axis, twist about its upright and lean about its long axis.
inline void Creature::Link(Body& own, Body& connected, Vector3 anchor, float bend, float others, float spring,
                           float damper) {
  Joint& joint = *own.object->Add<Joint>();
  JointSettings& s = joint.settings;
  s.connected = &connected;
  s.anchor = own.object->WorldPose().Inward(anchor * build.scale);
  s.axis = {0, 0, 1};
  s.xMotion = s.yMotion = s.zMotion = JointMotion::Locked;
  s.angularXMotion = s.angularYMotion = s.angularZMotion = JointMotion::Limited;
  s.lowAngularXLimit.limit = -bend;
  s.highAngularXLimit.limit = bend;
  s.angularYLimit.limit = s.angularZLimit.limit = others;
  s.angularXDrive = s.angularYZDrive = {spring, damper, 1e5f};
  joint.Rebuild();
  joints.push_back(&joint);
}

inline void Creature::AddLeg(bool isFront, float side) {
  const float girth = build.legGirth, length = build.legLength;
  const float along = trunkLength * build.bodyLength * 0.65f * (isFront ? -1 : 1);
  const Vector3 hipAt{along, height - hipDrop, side * 0.38f};
  const Vector3 knee = hipAt - Vector3{0, 0.28f * length, 0}, ankle = knee - Vector3{0, 0.28f * length, 0};
  const float footHeight = 0.26f * girth;
  Body* above = isFront ? front : back;
  Body& upper = AddPart("Upper", (hipAt + knee) * 0.5f, {0.34f * girth, 0.28f * length, 0.34f * girth}, 3);
  Body& lower = AddPart("Lower", (knee + ankle) * 0.5f, {0.4f * girth, 0.28f * length, 0.4f * girth}, 1.1f);
  Body& foot = AddPart("Foot", ankle + Vector3{-0.07f, -footHeight / 2, 0},
                       {0.35f * std::min(girth, 1.f), footHeight, 0.48f * girth}, 0.9f);
  foot.object->Get<Collider>()->material = {.staticFriction = 1, .dynamicFriction = 1};
  const float stiff = build.scale > 1 ? 1 + 3 * (build.scale - 1) : 1;
  if (!build.isSimple) {
    Body& hip = AddPart("Hip", hipAt, {0.32f * girth, 0.3f, 0.32f * girth}, 0.8f);
    Link(hip, *above, hipAt, 50, 15, 400 * stiff, 24);
    above = &hip;
    Strengthen(hip);
  }
  Link(upper, *above, hipAt, 10, 4, 400 * stiff, 24);
  Link(lower, upper, knee, 15, 4, 2400 * stiff, 24);
  Link(foot, lower, ankle, 12, 4, 2400 * stiff, 24);
  for (Body* part : {&upper, &lower, &foot}) Strengthen(*part);
}

inline void Creature::Strengthen(Body& part) {
  part.maxSpin = 25;
  part.maxTorque = 750 * build.scale * build.scale;
  legs.push_back(&part);
}

/// A standing creature weighs a third of what it weighs in free fall, while its legs press down.
inline void Creature::CarryWeight() {
  const Vector3 gravity = world.Get<Physics>().gravity;
  for (Body* body : bodies) {
    if (body->IsAsleep()) continue;
    const bool isLeg = std::ranges::count(legs, body) > 0;
    body->AddForce(gravity * body->mass * (isLeg ? 1.5f : -0.666f));
  }
}

inline void AddFloor(World& world, Vector3 place = {}) {
  BoxCollider& floor = *world.Make("Floor")->Add<BoxCollider>();
  floor.SetShape({place + Vector3{0, -5, 0}, {100, 5, 100}});
  floor.material = {.staticFriction = 1, .dynamicFriction = 1};
}
