#include "presentation/effects/ParticleBurst.h"

#include <gmock/gmock.h>

#include "engine/drawing/effects/Particles.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "presentation/effects/ParticleBurstCoins.h"

struct ParticleBurstTest : testing::Test {
  struct Burst {
    Ref<Object> object;
    Ref<Particles> particles;
    Ref<ParticleBurst> burst;
  };
  /// Some particles that neither move nor fall.
  Burst MakeBurst(float count, float lifetime) {
    const Ref<Object> object = world.Make("Burst");
    const Ref<Particles> particles = object->Add<Particles>();
    particles->duration = 0.01f;
    particles->bursts = {{0, {count, count}}};
    particles->lifetime = {lifetime, lifetime};
    particles->speed = {0, 0};
    return {object, particles, object->Add<ParticleBurst>()};
  }
  void Run(float seconds) {
    for (int frame = 0; frame < std::lround(seconds * 50); ++frame) world.Tick(0.02f);
  }
  World world;
};

TEST_F(ParticleBurstTest, GoesWithItsLastParticleOrSomeTimeLater) {
  const Burst once = MakeBurst(3, 0.5f), late = MakeBurst(3, 0.5f);
  late.burst->delayedDestruction = 2;
  Run(0.44f);
  EXPECT_TRUE(once.object);
  Run(0.12f);
  EXPECT_FALSE(once.object);
  Run(1.8f);
  EXPECT_TRUE(late.object);
  Run(0.3f);
  EXPECT_FALSE(late.object);
}

TEST_F(ParticleBurstTest, WhatHasLandedLiesStillAndItsPlaceIsFreeAfterwards) {
  const auto [object, particles, burst] = MakeBurst(3, 9);
  burst->stopRotationOnCollision = true;
  burst->customYVelTolerance = 0.1f;
  Run(0.02f);
  std::vector<Particle>& all = particles->all;
  for (Particle& particle : all) {
    particle.velocity = {1, 1, 0};
    particle.spin = {0, 90, 0};
  }
  Run(0.02f);  // those that lay still at first are frozen already
  EXPECT_EQ(all[0].velocity, Vector3());

  particles->Emit(3);
  all[3].velocity = {1, 0.05f, 0};
  all[3].rotation = {5, 40, 7};
  all[4].velocity = {1, 0.2f, 0};
  all[5].velocity = {1, -0.2f, 0};
  Run(0.5f);
  EXPECT_LT(all[3].position.x, 0.03f);
  EXPECT_EQ(all[3].rotation, (Vector3{90, 40, 0}));
  EXPECT_NEAR(all[4].position.x, 0.5f, 0.03f);
  EXPECT_NEAR(all[5].position.x, 0.5f, 0.03f);

  all[3].lifetime = 0;  // over; the next one takes its place and flies
  particles->speed = {2, 2};
  particles->angle = 0;
  object->SetRotation(Quaternion::FromAngles({-90, 0, 0}));
  particles->Emit(1);
  Run(0.5f);
  EXPECT_NEAR(all[3].position.y, 1, 0.05f);
}

TEST_F(ParticleBurstTest, ConfettiLiesInLayersAndEndsTogether) {
  world.Make("Floor")->Add<BoxCollider>()->SetShape({{0, -5, 0}, {100, 5, 100}});
  const Ref<Object> confetti = world.Make(Template("Particles/confetti"), Vector3{0, 1, 0});
  ASSERT_EQ(confetti->ChildCount(), 5u);
  Run(3.5f);
  for (size_t i = 0; i < 5; ++i) {
    size_t lying = 0;
    const std::vector<Particle>& all = confetti->Child(i)->Get<Particles>()->all;
    for (const Particle& particle : all) lying += std::abs(particle.position.y - 0.005f - 0.001f * float(i)) < 1e-4f;
    EXPECT_GT(lying, all.size() * 3 / 4) << i;
  }
  Run(1);
  EXPECT_TRUE(confetti);
  Run(2);
  EXPECT_FALSE(confetti);
}

TEST_F(ParticleBurstTest, CoinsRollAndVanish) {
  world.Make("Floor")->Add<BoxCollider>()->SetShape({{0, -5, 0}, {100, 5, 100}});
  const Ref<Object> coins = world.Make(Template("Particles/coins"), Vector3{0, 3, 0});
  EXPECT_EQ(coins->ChildCount(), 40u);
  bool areHeard = false;
  for (int frame = 0; frame < 145; ++frame) {
    Run(0.02f);
    areHeard |= world.Get<Sound>().IsPlaying("coin");
  }
  EXPECT_TRUE(areHeard);
  EXPECT_TRUE(coins);
  for (const Ref<Object>& coin : coins->Children()) EXPECT_NEAR(coin->Position().y, 0.1f, 0.2f);
  Run(0.2f);
  EXPECT_FALSE(coins);
}
