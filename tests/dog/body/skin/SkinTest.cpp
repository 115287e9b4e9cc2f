#include <gmock/gmock.h>

#include "dog/body/hub/LegController.h"
#include "dog/body/skin/FurMotion.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/roster/DogCreation.h"
#include "engine/resources/Resources.h"

TEST(SkinTest, CreasesDeepenOnTheSideToWhichADogBends) {
  World world;
  world.Make(Template("Dogs/Loaders"));
  Ref<Object> dog;
  DogRequest request;
  request.callback = [&](Ref<Object> made) { dog = made; };
  DogCreation::Make(world, std::move(request));
  while (!dog) world.Tick(0.02f);
  for (const Ref<Body>& body : dog->GetAllBelow<Body>()) body->isKinematic = true;

  const LegController& hub = *dog->Get<LegController>();
  const Quaternion straight = hub.bodyBack->Rotation();
  const auto Bend = [&](Vector3 angles) {
    hub.bodyFront->SetRotation(straight * Quaternion::FromAngles(angles));
    world.Tick(0);
    return dog->Get<DogLooks>()->GetBodyMainMaterial();
  };
  const std::shared_ptr<Material> skin = Bend({});
  ASSERT_TRUE(skin && skin->crease && skin->secondCrease);
  const auto top = skin->crease, left = skin->secondCrease;
  EXPECT_EQ(skin->creaseDepth, 0);

  Bend({0, 0, -8.75f});  // half of what its waist can bend: the head up
  const float half = skin->creaseDepth;
  EXPECT_GT(half, 0);
  EXPECT_EQ(skin->crease, top);
  EXPECT_EQ(skin->secondCreaseDepth, 0);
  Bend({0, 0, -40});
  EXPECT_NEAR(skin->creaseDepth, 2 * half, 0.01f);
  Bend({0, 0, 10});
  EXPECT_NE(skin->crease, top);
  const auto bottom = skin->crease;
  Bend({0, 10, 0});  // the head to the right; the map at the belly stays for the next time
  EXPECT_EQ(skin->creaseDepth, 0);
  EXPECT_EQ(skin->crease, bottom);
  EXPECT_GT(skin->secondCreaseDepth, 0);
  EXPECT_NE(skin->secondCrease, left);
}

TEST(SkinTest, FurLagsBehindAndComesToRest) {
  World world;
  Resources::roots.push_back("tests/data");
  const Ref<Object> furry = world.Make(Template("tests/Furry"));
  const std::shared_ptr<Material> fur = furry->Get<MeshRenderer>()->materials[1];
  furry->Find("Head")->SetLocalPosition({0, 1, 0});
  world.Tick(0.02f);
  EXPECT_EQ(fur->Get("_MotionVector"), (Color{0, 0, 1, 0}));
  world.Tick(0.02f);
  EXPECT_EQ(fur->Get("_MotionVector"), (Color{0, 0, 0.5f, 0}));
  for (int step = 0; step < 15; ++step) world.Tick(0.02f);
  EXPECT_EQ(fur->Get("_MotionVector"), (Color{0, 0, 0, 0}));
}
