/*
 * Sends a hundred dogs through pipes, each in a home of its own, and expects at least 95 to arrive
 * without flying too fast. The seed decides the layout, the dog and the chance within the world,
 * so a reported number can be tried again alone.
 */
#include <gtest/gtest.h>

#include "home/BuiltHome.h"

struct Trip {
  // A negative time means that no arrival was reported; isThrough may still be true if the dog
  // ended up in the right room.
  float seconds, fastest;
  bool isThrough;
};

/// A dog of any genome and age with all its legs, and one of five pipes: straight, up, down, behind a room, and into a
/// ceiling.
static Trip TryPipe(int seed) {
  using enum WallDirection;
  BuiltHome built;
  built.world.random = Random(uint64_t(seed));
  // Seed 7 gives kind 2, for example, with the target room 5 lower.
  const int kind = seed % 5;
  const uint64_t from = built.AddRoom("Snug", -5, 0),
                 to = built.AddRoom("Parlor", 7, std::array{0, 5, -5, 0, -4}[kind]);
  if (kind == 3)
    for (const int y : {-7, -3, 1, 5}) built.AddRoom("Snug", 0, y);
  built.construction->BuildPipe({from, RIGHT}, {to, kind == 4 ? UP : LEFT});

  Ref<Object> dog;
  // Destroying a dog with too few legs empties the reference, which makes the loop draw another.
  for (int draw = seed; !dog; draw += 1000) {
    const GrownDog grown = RandomGrownDog(draw);
    dog = built.AddDog({.pos = built.FloorOf(from), .dogGene = grown.genome, .customDogAge = grown.age});
    if (dog->Get<LegController>()->GetLegCount() < 4) DogRegistration::SafeDestroy(dog, false);
  }
  const double began = built.world.clock.now;
  float fastest = 0;
  while (dog && built.world.clock.now < began + 150) {
    if (built.Send(dog, to, 0.1f) >= 0) return {float(built.world.clock.now - began), fastest, true};
    // The dog may have vanished while it was being sent, so it is checked again.
    if (dog) fastest = std::max(fastest, dog->Get<LegController>()->bodyFront->Get<Body>()->Velocity().Length());
  }
  return {-1, fastest, dog && built.RoomOf(dog) == to};
}

TEST(ManyTravellers, NearlyAllDogsGetToTheOtherRoom) {
  const std::vector<Trip> trips = Collect<Trip>(100, TryPipe);
  for (size_t i = 0; i < trips.size(); ++i)
    if (trips[i].seconds < 0)
      std::printf("Dog %zu did not arrive%s.\n", i, trips[i].isThrough ? ", but is through" : "");
  const auto arrived = std::ranges::count_if(trips, [](const Trip& trip) { return trip.seconds >= 0; });
  const float fastest = std::ranges::max(trips, {}, &Trip::fastest).fastest;
  std::printf("%d of 100 arrived; the fastest flew at %.0f m/s.\n", int(arrived), double(fastest));
  EXPECT_GE(arrived, 95);
  EXPECT_LT(fastest, 70);
}
