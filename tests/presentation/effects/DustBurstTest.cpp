/*
 * Checks the dust and stars of an impact and the squash of an object that lands. Impacts are
 * mostly handed to the component directly, and the result is read from the objects that are new in
 * the world. A ball that really falls covers the path through the physics. The squash runs on the
 * tween service, so its test first sets up a registry that knows that service.
 */
#include "presentation/effects/DustBurst.h"

#include <gmock/gmock.h>

#include "core/registry/ObjectRegistration.h"
#include "core/util/Tags.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/physics/Physics.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"
#include "presentation/effects/developer/Pop.h"

struct DustBurstTest : testing::Test {
  struct Thing {
    Ref<Object> root;
    Ref<DustBurst> dust;
  };
  /// A box of 12 kg and a metre and a half to each side. Its own body counts twice.
  Thing MakeThing(const std::string& name, float mass = 6) {
    const Ref<Object> root = world.Make(name);
    root->Add<Body>()->mass = mass;
    root->Add<BoxCollider>()->SetShape({{}, {1.5f, 1.5f, 1.5f}});
    root->Add<DustBurstController>();
    return {root, root->Add<DustBurst>()};
  }
  /// What an impact brings into the world.
  std::string Hit(const Thing& thing, const Thing& other, float impulse, size_t points = 1) {
    // Compared with the list after the impact, so bursts left from earlier hits are not counted
    // again.
    std::vector<Ref<Object>> before = world.TopObjects();
    const std::vector<ContactPoint> places(points, {{0, 1, 0}, {0, 1, 0}});
    thing.dust->Touched(
        {*thing.root->Get<BoxCollider>(), *other.root->Get<BoxCollider>(), places, {0, impulse, 0}, {}});
    std::string made;
    for (const Ref<Object>& object : world.TopObjects())
      if (!std::ranges::count(before, object)) made += object->name + " ";
    return made;
  }
  void Wait(float seconds) {
    for (int frame = 0; frame < std::lround(seconds * 50); ++frame) world.Tick(0.02f);
  }
  int DustCount() {
    const Ref<Object> dust = world.Find("objectDust");
    return dust ? int(dust->Get<Particles>()->bursts[0].count.least) : 0;
  }
  World world;
  const std::string all = "objectFlairBurst_1 starHitBurstSingle objectDust ";
  const Thing box = MakeThing("Box"), other = MakeThing("Other");
};

TEST_F(DustBurstTest, TheHarderTheMoreAndOnlyOneOfTwo) {
  // The impulse needed grows with the mass: 100 for this box, and 200 for one twice as heavy
  // further down.
  EXPECT_EQ(Hit(box, other, 99), "");
  EXPECT_EQ(Hit(box, other, 100), all);
  EXPECT_EQ(DustCount(), 2);
  EXPECT_EQ(Hit(other, box, 900), "") << "one burst for both";
  Wait(0.3f);
  // Four points of contact mean a face resting on another, which makes no burst however hard the
  // hit.
  EXPECT_EQ(Hit(other, box, 900, 4), "") << "lies flat";
  // Lets the first dust go, as DustCount looks it up by name and should find the new one.
  Wait(2);
  EXPECT_EQ(Hit(other, box, 900), all);
  EXPECT_EQ(DustCount(), 8);
  EXPECT_FLOAT_EQ(world.Find("objectDust")->Get<Particles>()->size.least, 0.45f) << "for an object of that size";

  const Thing heavy = MakeThing("Heavy", 12);
  Wait(0.3f);
  EXPECT_EQ(Hit(heavy, box, 199), "");
  EXPECT_EQ(Hit(heavy, box, 200), all);
}

TEST_F(DustBurstTest, DogsMakeNoDustAndSomeThingsAlwaysStars) {
  box.root->tag = Tags::DOG;
  EXPECT_EQ(Hit(box, other, 900), "");
  Wait(0.3f);
  // Set on the other thing, and it holds even though the box is a dog: stars, but no dust.
  other.root->Get<DustBurstController>()->specialBurst = true;
  EXPECT_EQ(Hit(box, other, 900), "starHitBurst ");
}

TEST_F(DustBurstTest, ABallMakesDustWhereItsFallEndsIfItWasDeep) {
  Resources::roots.push_back("tests/data");
  // Its top is at height 0, and it lies 30 metres aside, clear of the two boxes in the middle.
  world.Make("Floor")->Add<BoxCollider>()->SetShape({{30, -1, 0}, {5, 1, 5}});
  // The low fall comes first, so no dust of the deep one can be mistaken for its own.
  for (const float height : {0.6f, 9.f}) {
    const Ref<Object> ball = world.Make(Template("tests/DustyBall"), Vector3{30, height, 0});
    bool hasDust = false;
    for (int frame = 0; frame < 80; ++frame) {
      Wait(0.02f);
      // Asked after each frame, as the dust may be gone again before the 1.6 seconds are over.
      hasDust |= bool(world.Find("objectDust"));
    }
    EXPECT_EQ(hasDust, height > 1) << height;
    ball->Remove();
  }
  Resources::roots.pop_back();
}

TEST_F(DustBurstTest, APopEndsAtItsOwnScale) {
  const Ref<Object> services = world.Make("Services");
  ObjectRegistration& registry = *services->Add<ObjectRegistration>();
  services->Add<Inchworm>();
  ObjectRegistration::registryRef = &registry;
  registry.RegisterGlobalObject(services, GlobalObject::INCHWORM);
  // Not 1, so that a return to the object's own scale differs from a return to the usual one.
  box.root->SetLocalScale({2, 2, 2});
  const Ref<Pop> pop = box.root->Add<Pop>();
  Wait(0.02f);
  const auto Land = [&](float speed) {
    pop->Touched({*box.root->Get<BoxCollider>(), *other.root->Get<BoxCollider>(), {}, {}, {0, -speed, 0}});
    return box.root->Scale().y;
  };
  EXPECT_FLOAT_EQ(Land(9), 2);
  // A speed of 9 is too slow; 12 presses it to a tenth of its height, 2 to 0.2.
  EXPECT_NEAR(Land(12), 0.2f, 0.01f);
  Wait(0.2f);
  const float springing = box.root->Scale().y;
  // A second landing while it springs back must not start from the half-sprung scale.
  EXPECT_FLOAT_EQ(Land(12), springing) << "not again";
  Wait(0.4f);
  EXPECT_NEAR(box.root->Scale().y, 2, 1e-4f);
  EXPECT_NEAR(Land(12), 0.2f, 0.01f);
  // Removed while squashed, it still has to give the object its scale back.
  pop->Remove();
  Wait(0.04f);
  EXPECT_NEAR(box.root->Scale().y, 2, 1e-4f);

  const Ref<Pop> last = box.root->Add<Pop>();
  Wait(0.02f);
  last->Touched({*box.root->Get<BoxCollider>(), *other.root->Get<BoxCollider>(), {}, {}, {0, -12, 0}});
  // Emptied so that only the removal can add lines. The object goes in the middle of a pop, and
  // its tween has to go with it, without a complaint.
  Log::Clear();
  box.root->Remove();
  Wait(0.04f);
  EXPECT_TRUE(Log::lines.empty());
  EXPECT_FALSE(world.Find("InchwormObject"));
}
