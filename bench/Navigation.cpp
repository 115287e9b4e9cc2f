#include <benchmark/benchmark.h>

#include "engine/navigation/Rooms.h"

/// A home of ten furnished rooms, all of it at once.
static void WholeHome(benchmark::State& state) {
  Home home;
  for (auto _ : state) {
    state.PauseTiming();
    for (const Ref<Object>& room : home.world.TopObjects()) room->SetPosition(room->Position() + Vector3{0.1f, 0, 0});
    state.ResumeTiming();
    home.navigation.RebuildNow();
  }
}
BENCHMARK(WholeHome)->Unit(benchmark::kMillisecond);

/// The same after one thing was moved, and after nothing changed.
static void OneRoom(benchmark::State& state) {
  Home home;
  const Ref<Object> box = AddBlock(home.world, home.rooms[3] + Vector3{3, 1, 0}, {1, 1, 1});
  home.navigation.RebuildNow();
  for (auto _ : state) {
    if (state.range(0)) box->SetPosition(box->Position() + Vector3{0, 0, 0.001f});
    home.navigation.RebuildNow();
  }
}
BENCHMARK(OneRoom)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

/// The longest piece of a rebuild that is spread over frames.
static void OneFrame(benchmark::State& state) {
  Home home;
  for (auto _ : state) {
    state.PauseTiming();
    if (!home.navigation.IsRebuilding()) {
      for (const Ref<Object>& room : home.world.TopObjects()) room->SetPosition(room->Position() + Vector3{0.1f, 0, 0});
      home.navigation.RequestRebuild();
    }
    state.ResumeTiming();
    home.navigation.AfterFrame();
  }
}
BENCHMARK(OneFrame)->Unit(benchmark::kMillisecond);

/// Paths within a room, to the next room, across the home and into a den.
static void Path(benchmark::State& state) {
  Home home;
  home.navigation.RebuildNow();
  const Vector3 goals[] = {home.rooms[0] + Vector3{10, 0, -6}, home.rooms[1] + Vector3{10, 0, -6},
                           home.rooms[9] + Vector3{10, 0, -6}, home.den + Vector3{5, 0, 5}};
  size_t corners = 0;
  for (auto _ : state) {
    const NavigationPath path =
        home.navigation.FindPath(home.rooms[0] + Vector3{-10, 0, -6}, goals[state.range(0)], 0.45f);
    corners = path.isComplete ? path.corners.size() : 0;
  }
  state.counters["corners"] = double(corners);
}
BENCHMARK(Path)->DenseRange(0, 3)->Unit(benchmark::kMicrosecond);

static void NearestPoint(benchmark::State& state) {
  Home home;
  home.navigation.RebuildNow();
  for (auto _ : state)
    benchmark::DoNotOptimize(home.navigation.NearestPoint(home.rooms[4] + Vector3{3, 0.3f, 2}, 0.5f));
}
BENCHMARK(NearestPoint)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
