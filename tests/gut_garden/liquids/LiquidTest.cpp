#include "SmallHome.h"
#include "dog/body/developer/DogTrials.h"
#include "engine/drawing/effects/Particles.h"
#include "gut_garden/liquids/Liquid.h"
#include "gut_garden/liquids/LiquidController.h"
#include "gut_garden/liquids/LiquidMixer.h"
#include "gut_garden/liquids/LiquidPuddle.h"
#include "gut_garden/liquids/LiquidSpreader.h"
#include "persistence/records/WorldRecords.h"
#include "persistence/settings/GameSettings.h"

namespace {

TEST(LiquidMixer, FrictionsFollowTheirModes) {
  using enum Combine;
  const struct {
    Combine a, b, mode;
    float friction;
  } cases[] = {{Average, Average, Average, 0.36f},
               {Minimum, Maximum, Average, 0.36f},
               {Maximum, Minimum, Average, 0.36f},
               {Average, Minimum, Minimum, 0.2f},
               {Average, Maximum, Maximum, 1}};
  for (const auto& [a, b, mode, friction] : cases) {
    const SurfaceMaterial mixed =
        LiquidMixer::CombinePhysicsMaterials({"", 0.2f, 0.2f, 0.5f, a}, {"", 1, 1, 0, b}, 0.25f);
    EXPECT_NEAR(mixed.staticFriction, friction, 1e-6f);
    EXPECT_NEAR(mixed.dynamicFriction, friction, 1e-6f);
    EXPECT_EQ(mixed.frictionCombine, mode);
    EXPECT_EQ(mixed.bounce, 0.5f);
  }
}

struct Liquids : SmallHome {
  const LiquidInfo& Kind(LiquidType type) { return *Global<LiquidController>()->GetLiquidForType(type); }
  void Play(float seconds) {
    for (int i = 0; i < int(seconds * 60); ++i) Frame();
  }
  Ref<LiquidPuddle> Spill(LiquidType type) {
    Liquid::Spill(type, {0, 2, 0}, false);
    return world.FindComponent<LiquidPuddle>();
  }

  RoomBase& room = *AddRoom(0, {{0, 5, 0}, {29.5f, 5, 9.25f}})->Get<RoomBase>();
};

TEST_F(Liquids, AGreasedDogSlidesFartherAndIsItselfAgainAfterwards) {
  const auto Slide = [&](bool isGreased) {
    DogTrial trial(BredDog(1));
    const Ref<Object> table = trial.world.Make(Template("services/LiquidController"));
    ObjectRegistration::registryRef->RegisterGlobalObject(table, LiquidController::slot);
    trial.TickFor(1);
    if (isGreased) Liquid::Coat(*trial.dog, LiquidType::GREASE);
    const Vector3 start = trial.hub->bodyFront->Position();
    for (const Ref<Body>& body : trial.Bodies()) body->SetVelocity({-6, 0, 0});
    trial.TickFor(2);
    const float distance = (trial.hub->bodyFront->Position() - start).Length();
    if (!isGreased) return distance;

    const Ref<Particles> drips = trial.dog->FindBelow("drips")->Get<Particles>();
    EXPECT_GT(drips->AliveCount(), 0);
    trial.dog->Get<Liquid>()->liquidSpreadChance = 0;
    trial.TickFor(20);
    EXPECT_FALSE(drips->IsPlaying());
    for (const Ref<Collider>& collider : trial.dog->GetAllBelow<Collider>())
      EXPECT_NE(collider->material.name, "Grease");
    return distance;
  };
  EXPECT_GT(Slide(true), 3 * Slide(false));
}

TEST_F(Liquids, DropsCountOnceAFrameAndMixByTheirAmounts) {
  const Ref<Object> dog = AddDog(1000, {0, 0.5f, 0});
  const std::vector<Ref<Collider>> parts = dog->GetAllBelow<Collider>();
  parts[1]->material.staticFriction = 0.77f;
  Spill(LiquidType::GREASE);
  world.Tick(0.02f);
  Liquid& coat = *dog->Get<Liquid>();
  EXPECT_NEAR(coat.Amount(), 5, 0.3f) << "two parts came in";
  EXPECT_FALSE(coat.IsCoated());

  const auto Pour = [&](LiquidType type, int drops) {
    for (int i = 0; i < drops; ++i) {
      Frame();
      coat.ApplyLiquid(Kind(type), false);
    }
  };
  Pour(LiquidType::GREASE, 14);
  EXPECT_EQ(parts[1]->material, Kind(LiquidType::GREASE).liquidMaterial);
  Pour(LiquidType::CORE_GOOP, 1);
  const float own = Kind(LiquidType::GREASE).liquidMaterial.staticFriction;
  const float added = Kind(LiquidType::CORE_GOOP).liquidMaterial.staticFriction;
  EXPECT_NEAR(parts[1]->material.staticFriction, (coat.Amount() * own + added) / (coat.Amount() + 1), 1e-5f);
  EXPECT_EQ(coat.Mixture()->liquidType, LiquidType::COMBINED);
  Pour(LiquidType::CORE_GOOP, 60);
  EXPECT_LE(coat.Amount(), 245);

  parts[0]->Remove();
  coat.liquidSpreadChance = 1;
  dog->SetPosition({10, 0.5f, 0});
  Play(20.1f);
  EXPECT_EQ(parts[1]->material.staticFriction, 0.77f);
  ASSERT_GE(room.placedPuddles.size(), 2);
  EXPECT_EQ(room.placedPuddles[1]->objectRef->GetBelow<LiquidSpreader>()->GetLiquidType(), LiquidType::COMBINED);
}

TEST_F(Liquids, PuddlesKeepTheirKindAndDryByThemselvesOnlyInPassiveMode) {
  Spill(LiquidType::BARF);
  Spill(LiquidType::GREASE);
  RoomBase::Records records = room.GetSaveablePlacedPuddles();
  ASSERT_EQ(records.size(), 1) << "the place was taken";
  records.push_back(records[0]);
  records[0].gridPos.x += 3;
  records[1].gridPos.x += 6;
  records[1].stringList = {"CUSTARD"};
  room.LoadSavedPlacedPuddles(records);
  Play(2);
  std::vector<LiquidType> kinds;
  for (const Ref<LiquidSpreader>& puddle : world.FindComponents<LiquidSpreader>())
    kinds.push_back(puddle->GetLiquidType());
  EXPECT_THAT(kinds, testing::ElementsAre(LiquidType::BARF, LiquidType::BARF, LiquidType::SWEAT));

  GameSettings::passiveModeEnabled = true;
  Play(2);
  GameSettings::passiveModeEnabled = false;
  EXPECT_TRUE(room.placedPuddles.empty());
}

}  // namespace
