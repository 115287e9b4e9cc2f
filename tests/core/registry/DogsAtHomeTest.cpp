// What the home and other dogs do to a dog's body.
#include "SmallHome.h"
#include "dog/body/physics/Gravboost.h"

TEST_F(SmallHome, ThingsFallByTheGravityOfTheirRoom) {
  const Ref<RoomBase> moon = AddRoom(1, {{}, {5, 20, 5}})->Get<RoomBase>();
  AddRoom(2, {{20, 0, 0}, {5, 20, 5}});
  moon->AddGravMod(7, 0.1f);
  moon->AddGravMod(8, 0.3f);
  // Gives the speed as a share of plain free fall: 25 ticks of 0.02 are half a second, after which
  // a stone at normal gravity moves at g / 2, and the result is 1.
  const auto SpeedOfFall = [&](float x, std::optional<float> levitation = {}) {
    const Ref<Object> stone = AddBlock({x, 0, 0}, {0.2f, 0.2f, 0.2f}, Layers::defaultLayer);
    const Ref<Body> body = stone->Add<Body>();
    const Ref<Gravboost> boost = stone->Add<Gravboost>();
    if (levitation) boost->SetCustomMultiplier(*levitation);
    for (int i = 0; i < 25; ++i) world.Tick(0.02f);
    return body->Velocity().y / (world.Get<Physics>().gravity.y / 2);
  };
  // The factors 0.1 and 0.3 count as their mean, 0.2; multiplied they would give 0.03.
  EXPECT_NEAR(SpeedOfFall(0), 0.2f, 0.05f);
  EXPECT_NEAR(SpeedOfFall(20), 1, 0.05f);
  // A multiplier of the stone's own outweighs that of the room, and a negative one makes it rise.
  EXPECT_NEAR(SpeedOfFall(1, -0.5f), -0.5f, 0.05f);
  moon->RemoveGravMod(7);
  moon->RemoveGravMod(8);
  EXPECT_NEAR(SpeedOfFall(2), 1, 0.05f);
}

TEST_F(SmallHome, DogsDoNotStandOnEachOthersCollisionHelpers) {
  std::vector<Ref<LegController>> hubs;
  for (const float x : {-3.f, 3.f})
    dogs->RequestNewDog(
        {.pos = {x, 0, 0}, .callback = [&](auto dog) { hubs.push_back(dog->template Get<LegController>()); }});
  while (hubs.size() < 2) Frame();
  const auto Passes = [&](const Ref<Object>& a, const Ref<Object>& b) {
    return world.Get<Physics>().DoesIgnore(*a->Get<Collider>(), *b->Get<Collider>());
  };
  // Both orders are checked, since the helpers of either dog must let the other one through.
  for (const auto& [own, other] : {std::pair(hubs[0], hubs[1]), std::pair(hubs[1], hubs[0])}) {
    EXPECT_TRUE(Passes(own->collisionHelperBack, other->GetAFoot()));
    EXPECT_TRUE(Passes(own->collisionHelperFrontBody, other->bodyBack));
    EXPECT_FALSE(Passes(own->collisionHelperFrontBody, other->collisionHelperBackBody))
        << "these slide past each other";
    // The bodies themselves still meet, so the dogs do not pass through each other.
    EXPECT_FALSE(Passes(own->bodyFront, other->bodyBack));
  }
}
