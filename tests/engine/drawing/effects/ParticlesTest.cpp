/*
 * Runs particle systems in steps of 0.02 s and checks their particles directly in the list they
 * keep, or by events and pixels. Burst makes a system that throws out a fixed number at its start,
 * and Run moves the whole world on. The tests cover slots and their reuse, the end of playing,
 * repeatable simulation with a seed, collisions and triggers, and birth on a skin with fading.
 */
#include "engine/drawing/effects/Particles.h"

#include "engine/drawing/Studio.h"
#include "engine/drawing/meshes/Shapes.h"
#include "engine/physics/Physics.h"

// An empty component that serves as the listener which Listen asks for.
struct Listening : Component {};

class ParticlesTest : public Studio {
 protected:
  /// One that throws everything out at once.
  Ref<Particles> Burst(float count, float lifetime = 1) {
    const Ref<Particles> particles = world.Make("Burst")->Add<Particles>();
    particles->duration = 0.1f;
    // The burst comes at time 0. Equal ends of a range leave nothing to chance, so the tests can
    // count on exact numbers and lifetimes.
    particles->bursts = {{0, {count, count}}};
    particles->lifetime = {lifetime, lifetime};
    return particles;
  }
  void Run(float seconds) {
    // The margin of 0.001 keeps rounding in the repeated subtraction from adding a step: 0.1 s
    // makes five steps.
    for (; seconds > 0.001f; seconds -= 0.02f) world.Tick(0.02f);
  }
};

TEST_F(ParticlesTest, KeepTheirPlacesAndCanBeReadAndWritten) {
  const Ref<Particles> particles = Burst(5);
  particles->speed = {2, 2};
  particles->angle = 0;
  Run(0.02f);
  ASSERT_EQ(particles->AliveCount(), 5u);
  // This life ends during the next run while the other four go on, which leaves a gap in the
  // middle of the list.
  particles->all[1].lifetime = 0.1f;
  particles->all[3].position = {7, 0, 0};
  particles->all[3].velocity = {};
  Run(0.3f);
  EXPECT_FALSE(particles->all[1].IsAlive());
  EXPECT_EQ(particles->AliveCount(), 4u);
  EXPECT_EQ(particles->all[3].position, (Vector3{7, 0, 0}));
  // 0.02 s and 0.3 s at 2 m/s make 0.64 m.
  EXPECT_NEAR(particles->all[4].position.z, 0.64f, 0.03f);  // forward
  // The new particle takes the free slot 1, so the list stays at five and the others keep their
  // indices.
  particles->Emit(1);
  EXPECT_TRUE(particles->all[1].IsAlive());
  EXPECT_EQ(particles->all.size(), 5u);
}

TEST_F(ParticlesTest, EndWhenTheLastOneIsGone) {
  // The looping one's particles live 0.05 s, less than its duration of 0.1 s, so it is empty at
  // times and must play on all the same.
  const Ref<Particles> once = Burst(3, 0.5f), looping = Burst(3, 0.05f), removed = Burst(1, 0.2f);
  looping->loops = true;
  removed->removesObject = true;
  Run(0.4f);
  EXPECT_TRUE(once->IsPlaying());
  EXPECT_FALSE(removed);
  Run(0.2f);
  EXPECT_FALSE(once->IsPlaying());
  EXPECT_TRUE(looping->IsPlaying());
  // It is not cut off: it ends by itself once its round is over and its last particle is gone.
  looping->loops = false;
  Run(0.3f);
  EXPECT_FALSE(looping->IsPlaying());
  looping->Play();
  Run(0.02f);
  EXPECT_EQ(looping->AliveCount(), 3u);

  const Ref<Particles> steady = world.Make("Steam")->Add<Particles>();
  steady->loops = true;
  steady->rate = 100;
  Run(0.5f);
  // 100 a second for 0.5 s make 50, as none has died yet.
  EXPECT_NEAR(double(steady->AliveCount()), 50, 1);
  // Stops new particles but leaves the living ones alone, so the count stays.
  steady->isEmitting = false;
  Run(0.2f);
  EXPECT_NEAR(double(steady->AliveCount()), 50, 1);
  steady->Stop();
  Run(1);
  EXPECT_FALSE(steady->IsPlaying());
}

TEST_F(ParticlesTest, WithASeedAnyMomentLooksTheSame) {
  const Ref<Particles> particles = Burst(20, 2);
  particles->seed = 1;
  particles->rate = 100;
  particles->speed = {1, 3};
  const auto PlacesAt = [&](float seconds) {
    // The moments are asked for out of order, 0.7 s, 0.3 s and 0.7 s again, so a result must not
    // depend on the call before.
    particles->Simulate(seconds);
    std::vector<Vector3> places;
    for (const Particle& particle : particles->all) places.push_back(particle.position);
    return places;
  };
  const std::vector<Vector3> late = PlacesAt(0.7f), early = PlacesAt(0.3f);
  EXPECT_EQ(PlacesAt(0.7f), late);
  EXPECT_NE(early, late);
  // At no more than 3 m/s, 0.005 s more carry a particle about 0.015 m, well below the limit of
  // 0.05 m. A jump to the next whole step would be larger.
  const std::vector<Vector3> next = PlacesAt(0.705f);  // between steps it goes on smoothly
  for (size_t i = 0; i < late.size(); ++i) EXPECT_LT((next[i] - late[i]).Length(), 0.05f);
}

TEST_F(ParticlesTest, BounceOffThingsAndTellOfIt) {
  const Ref<BoxCollider> floor = world.Make("Floor")->Add<BoxCollider>();
  // Centre and half size: the top lies at -1 + 0.5 = -0.5, where the particles must come to rest.
  // The zone below spans 0.3 to 0.7, so they fall through it on the way.
  floor->SetShape({{0, -1, 0}, {5, 0.5f, 5}});
  const Ref<BoxCollider> zone = world.Make("Zone")->Add<BoxCollider>();
  zone->SetShape({{0, 0.5f, 0}, {5, 0.2f, 5}});
  zone->MakeTrigger();
  const Ref<Particles> particles = Burst(4, 5);
  particles->object->SetPosition({0, 2, 0});
  particles->speed = {};
  particles->gravity = 1;
  particles->collides = true;
  particles->bounce = 0;
  particles->triggers = {zone};
  int fast = 0, entries = 0;
  const Ref<Listening> listener = world.Make("Ear")->Add<Listening>();
  particles->collided.Listen(listener, [&](std::span<const ParticleHit> hits) {
    // Counts hard impacts on the floor. A particle that already lies there has no such speed, so
    // each of the four counts once.
    for (const ParticleHit& hit : hits) fast += hit.collider == floor && hit.velocity.y < -10;
  });
  particles->enteredTriggers.Listen(listener, [&](std::span<const ParticleHit> hits) { entries += int(hits.size()); });
  Run(1.5f);
  EXPECT_EQ(fast, 4);
  EXPECT_EQ(entries, 4);
  for (const Particle& particle : particles->all) {
    EXPECT_NEAR(particle.position.y, -0.5f, 0.02f);
    EXPECT_EQ(particle.velocity.y, 0);
  }
}

TEST_F(ParticlesTest, ComeOutOfASkinAndFadeOverTheirLife) {
  const Ref<MeshRenderer> box = world.Make("Box")->Add<MeshRenderer>();
  box->mesh = std::make_shared<Mesh>(Shapes::RoundBox({1, 1, 1}, 0));
  box->object->SetWorldPose({{0, 0, 20}, {}, {2, 1, 1}});
  const Ref<Particles> drips = Burst(50);
  drips->shape = Particles::Shape::Skin;
  drips->skin = box;
  drips->speed = {};
  Run(0.02f);
  float widest = 0;
  for (const Particle& drip : drips->all) {
    const Vector3 away = drip.position - Vector3{0, 0, 20};
    // The box is stretched to 2 along x, and halving x undoes that. On the surface of the plain
    // box the largest of the three distances is 1.
    EXPECT_NEAR(std::max({std::abs(away.x) / 2, std::abs(away.y), std::abs(away.z)}), 1, 1e-3f);
    widest = std::max(widest, std::abs(away.x));
  }
  // Without the stretching no point could be farther out than 1.
  EXPECT_GT(widest, 1.5f);
  // The box and its drips lie behind the place of the ember and could mix into its colour.
  box->object->Remove();
  drips->Clear();

  const Ref<Particles> ember = Burst(1);
  ember->speed = {};
  ember->size = {2, 2};
  ember->colors = {{1, 0, 0, 1}};
  ember->fade.keys = {{0, {1, 1, 1, 1}}, {1, {1, 1, 1, 0}}};
  Run(0.5f);
  // About half of its life of 1 s is over, so its opacity is near 0.5 and the red over black near
  // half of 255.
  EXPECT_NEAR(ColorAt({0, 0, 0}).r, 122, 8);
}
