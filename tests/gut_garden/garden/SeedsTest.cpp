#include "engine/navigation/Navigation.h"
#include "gut_garden/garden/PlantController.h"
#include "home/BuiltHome.h"

namespace {

struct LooseSeeds : testing::Test, BuiltHome {
  const uint64_t low = AddRoom("Snug", -4, -2), high = AddRoom("Snug", 2, 2);
  Ref<Object> Throw(const std::string& seed, Vector3 from, Vector3 velocity) {
    const Ref<Object> thing = Spawn("Items/Toys/" + seed, FloorOf(low) + from);
    thing->GetBelow<Body>()->SetVelocity(velocity);
    return thing;
  }
};

TEST_F(LooseSeeds, TravelThroughPipesLikeAnyToy) {
  construction->BuildPipe({low, RIGHT}, {high, LEFT});
  for (const char* seed : {"ApplePip", "IvyCutting"}) {
    const Ref<Object> thing = Throw(seed, {8, 3, 0}, {15, 2, 0});
    EXPECT_TRUE(WaitUntil(10, [&] { return RoomOf(thing) == high; })) << seed;
  }
}

TEST_F(LooseSeeds, AtAWallBecomeTreesThatDoNotBarTheRoom) {
  const Ref<Object> pip = Throw("ApplePip", {0, 5, 6}, {0, 0, 15});
  Wait(15 * 60);
  EXPECT_GT(pip->Position().y, FloorOf(low).y + 2);
  EXPECT_EQ(pip->Get<PlantController>()->GetPlantStage(), PlantStage::FINAL);
  EXPECT_LT(pip->FindBelow("Trunk")->Scale().y, 4);
}

TEST_F(LooseSeeds, LeaveTheGroundToDogsWhenTheirTreeGoes) {
  const Ref<Object> pip = Throw("ApplePip", {0, 1, 0}, {});
  Wait(3);
  const Vector3 foot = pip->Position();
  const auto IsGround = [&] { return world.Get<Navigation>().NearestPoint(foot, 0.3f).has_value(); };
  pip->Get<PlantController>()->SetPlantStage(PlantStage::FINAL, false);
  Wait(6);
  EXPECT_FALSE(IsGround());
  pip->Remove();
  Wait(6);
  EXPECT_TRUE(IsGround());
}

}  // namespace
