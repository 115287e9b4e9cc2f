#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

/// Does something at random to something at random, also from within the calls of physics.
struct Imp : Component {
  static inline std::vector<Ref<Object>> all;

  void Touched(const Contact&) override { Meddle(0.05f); }
  void TouchEnded(Collider&) override { Meddle(0.05f); }
  void TriggerEntered(Collider&) override { Meddle(0.1f); }
  void TriggerLeft(Collider&) override { Meddle(0.1f); }
  void EachStep() override { Meddle(0.05f); }
  void EachFrame() override { Meddle(0.05f); }

  static Ref<Object> Any(World& world) { return all[world.random.Whole(0, int(all.size()))]; }

  void Meddle(float chance) {
    World& world = object->world;
    Random& random = world.random;
    if (!random.Chance(chance)) return;
    const Ref<Object> target = Any(world), other = Any(world);
    if (!target || !other) return;
    const auto Vector = [&](float size) {
      return Vector3{random.Between(-size, size), random.Between(-size, size), random.Between(-size, size)};
    };
    const Ref<Body> body = target->Get<Body>(), otherBody = other->Get<Body>();
    const Ref<Collider> collider = target->Get<Collider>(), otherCollider = other->Get<Collider>();
    const Ref<Joint> joint = target->Get<Joint>();
    Physics& physics = world.Get<Physics>();
    switch (random.Whole(0, 24)) {
      case 0: target->Activate(!target->IsActiveItself()); break;
      case 1: target->AttachTo(other, random.Chance(0.5f) ? Keep::WorldPose : Keep::LocalPose); break;
      case 2: target->AttachTo(nullptr); break;
      case 3: target->SetLocalScale(random.Chance(0.2f) ? Vector3{} : Vector(1.5f)); break;
      case 4: target->SetPosition(Vector(5) + Vector3{0, 5, 0}); break;
      case 5: target->SetRotation(Quaternion::FromAngles(Vector(180))); break;
      case 6: random.Chance(0.5f) ? target->Remove() : target->RemoveNow(); break;
      case 7: body ? body->Remove() : void(target->Add<Body>()); break;
      case 8:
        if (body) body->Enable(!body->IsEnabled());
        break;
      case 9:
        if (body) body->isKinematic = !body->isKinematic;
        break;
      case 10:
        if (body) body->MoveTo(Vector(5), {});
        break;
      case 11:
        if (body) body->SetCentreOfMass(Vector(0.3f));
        break;
      case 12:
        if (body) body->AddImpulse(Vector(30));
        break;
      case 13:
        if (body) body->detection = random.Chance(0.5f) ? Detection::Continuous : Detection::Discrete;
        break;
      case 14: collider ? collider->Remove() : void(target->Add<BallCollider>()); break;
      case 15:
        if (collider) collider->Enable(!collider->IsEnabled());
        break;
      case 16:
        if (collider) collider->MakeTrigger(!collider->IsTrigger());
        break;
      case 17:
        if (collider && otherCollider) physics.Ignore(*collider, *otherCollider, random.Chance(0.7f));
        break;
      case 18: joint ? joint->Remove() : void(target->Add<Joint>()); break;
      case 19:
        if (joint) joint->settings = JointSettings::Fixed(random.Chance(0.8f) ? otherBody : nullptr);
        break;
      case 20:
        if (joint) joint->settings.breakForce = random.Between(0, 1000);
        break;
      case 21:
        if (joint) joint->Enable(!joint->IsEnabled());
        break;
      case 22:
        if (collider) collider->Bounds();
        break;
      case 23: physics.LetMeet(random.Whole(0, 3), random.Whole(0, 3), random.Chance(0.8f)); break;
    }
  }
};

TEST(ChaosTest, PhysicsSurvivesWhateverTheGameDoes) {
  Log::isPrinted = false;
  for (int seed = 0; seed < 20; ++seed) {
    World world;
    world.random = Random(seed);
    world.Make("Floor")->Add<BoxCollider>()->SetShape({{0, -5, 0}, {100, 5, 100}});
    Imp::all.assign(30, nullptr);
    Hit hits[20];
    for (int i = 0; i < 400; ++i) {
      for (Ref<Object>& object : Imp::all) {
        if (object) continue;
        object = world.Make("Thing");
        object->layer = world.random.Whole(0, 3);
        object->SetPosition({world.random.Between(-3, 3), world.random.Between(0, 6), world.random.Between(-3, 3)});
        object->Add<Imp>();
        if (world.random.Chance(0.7f)) object->Add<Body>();
        if (world.random.Chance(0.8f)) object->Add<BoxCollider>();
        if (world.random.Chance(0.3f)) object->Add<CapsuleCollider>()->MakeTrigger();
      }
      world.Tick(world.random.Between(0, 0.05f));
      world.Get<Physics>().CastRay({-5, 1, 0}, {10, 0, 0}, hits);
      world.Get<Physics>().SweepBox({{0, 2, 0}, {1, 1, 1}}, {}, {0, -2, 0}, hits);
    }
    for (const Ref<Object>& object : Imp::all) {
      if (!object) continue;
      EXPECT_TRUE(object->Position().IsFinite()) << seed;
      const Ref<Body> body = object->Get<Body>();
      EXPECT_TRUE(!body || body->Velocity().IsFinite()) << seed;
    }
  }
  Imp::all.clear();
  Log::isPrinted = true;
}
