#include <benchmark/benchmark.h>

#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"

// What the scene core itself costs a frame, with components that do next to nothing.

struct Spinner : Component {
  void EachFrame() override { object->SetLocalRotation(Quaternion::About({0, 1, 0}, angle += FrameSeconds())); }
  float angle = 0;
};

struct Waiter : Component {
  Routine Wait() {
    for (;;) co_await Seconds(1);
  }
};

/// 5,000 objects in trees of ten, 3,000 components with frame calls, 500 waiting routines.
static void BusyFrame(benchmark::State& state) {
  World world;
  for (int tree = 0; tree < 500; ++tree) {
    Ref<Object> above = world.Make("Tree");
    above->Add<Waiter>()->Run(above->Get<Waiter>()->Wait());
    for (int i = 0; i < 9; ++i) {
      above = world.Make("Branch", above);
      if (i < 6) above->Add<Spinner>();
    }
  }
  for (auto _ : state) world.Tick(0.016f);
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMicrosecond);

/// 5,000 world places read after all their 500 parents moved.
static void MovedPlaces(benchmark::State& state) {
  World world;
  std::vector<Ref<Object>> trees, places;
  for (int tree = 0; tree < 500; ++tree) {
    trees.push_back(world.Make("Tree"));
    for (int i = 0; i < 10; ++i) places.push_back(world.Make("Branch", trees.back()));
  }
  float height = 0;
  for (auto _ : state) {
    for (const auto& tree : trees) tree->SetPosition({0, height += 0.01f, 0});
    for (const auto& place : places) benchmark::DoNotOptimize(place->Position());
  }
}
BENCHMARK(MovedPlaces)->Unit(benchmark::kMicrosecond);

static void CopyOfATemplate(benchmark::State& state) {
  World world;
  const Ref<Object> original = world.Make("Machine");
  for (int i = 0; i < 3; ++i) world.Make("Part", original);
  const Template recipe = Template::Of(*original);
  for (auto _ : state) {
    for (int i = 0; i < 100; ++i) world.Make(recipe)->Remove();
    world.Tick(0.016f);
  }
  state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(CopyOfATemplate)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
