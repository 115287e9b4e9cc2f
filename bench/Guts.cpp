// What ten full guts cost, and how often their flora meet: bench_Guts
#include <cstdio>
#include <ctime>

#include "engine/flatphysics/FlatBody.h"
#include "engine/scene/World.h"
#include "gut_garden/flora/DogGut.h"
#include "gut_garden/flora/DogGutsManager.h"

static constexpr int steps = 3000;

static double MillisecondsAStep(World& world) {
  const std::clock_t start = std::clock();
  for (int i = 0; i < steps; ++i) world.Tick(world.clock.step);
  // Processor time of the whole process, averaged: 1.5 s over 3,000 steps is 0.5 ms a step.
  return double(std::clock() - start) * 1e3 / CLOCKS_PER_SEC / steps;
}

int main() {
  World world;
  world.LoadScene("01_home");
  MillisecondsAStep(world);  // until all is loaded and at rest
  // The same home before the guts are added, to be taken off the later figure.
  const double without = MillisecondsAStep(world);

  const Ref<DogGutsManager> guts = Global<DogGutsManager>();
  for (int i = 0; i < 10; ++i) {
    const Ref<Object> gut = world.Make(Template("Dogs/Gut"));
    guts->AddNewGut(*gut);
    for (int n = 0; n < 35; ++n) gut->Get<DogGut>()->SpawnNewGutFlora(guts->GetFloraForPath("GutFlora/Kipper"));
  }
  int contacts = 0;
  const std::vector<Ref<FlatBody>> bodies = world.FindComponents<FlatBody>();
  // This has to come before the timed run below, which also yields the contacts; the counting
  // itself is thus in the time.
  for (const Ref<FlatBody>& body : bodies) body->touched.Listen(body, [&](const FlatContact&) { ++contacts; });
  std::printf("ten full guts  %.3f ms a step\n", MillisecondsAStep(world) - without);
  // Contacts per body and second: were a step 0.02 s, 21,000 contacts among 350 bodies in 60 s
  // would give 1.00.
  std::printf("a flora bumps into something %.2f times a second\n",
              contacts / double(bodies.size()) / (steps * world.clock.step));
}
