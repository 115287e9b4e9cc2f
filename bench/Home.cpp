/*
 * Times the routing of a pipe, the loading of a saved home and the dragging of a room. All three
 * start from the layout that EightRooms builds. Loading puts one record, saved beforehand, into a
 * new home each time, while dragging reuses one home throughout.
 */
#include <benchmark/benchmark.h>

#include "engine/navigation/Navigation.h"
#include "home/BuiltHome.h"
#include "persistence/records/WorldRecords.h"

/// Two rows of four rooms, each joined to the next.
struct EightRooms : BuiltHome {
  EightRooms() {
    for (int i = 0; i < 8; ++i) AddRoom("Parlor", i % 4 * 6 - 9, i / 4 * 6 - 4);
    // 3 is left out because room 4 begins the second row; no pipe joins the rows.
    for (const uint64_t from : {0, 1, 2, 4, 5, 6}) construction->BuildPipe({from, RIGHT}, {from + 1, LEFT});
    Wait(0.1f);
  }
};

static void RoutePipe(benchmark::State& state) {
  EightRooms built;
  for (auto _ : state)
    benchmark::DoNotOptimize(built.construction->GetPipePath({0, WallDirection::UP}, {7, WallDirection::UP}));
}
BENCHMARK(RoutePipe)->Unit(benchmark::kMillisecond);

static void LoadHome(benchmark::State& state) {
  const SaveableDogHome saved = EightRooms().home->GetSavedDogHome();
  for (auto _ : state) {
    state.PauseTiming();
    BuiltHome loaded;
    state.ResumeTiming();
    loaded.home->LoadDogHome(&saved);
    state.counters["grounds built"] = loaded.world.Get<Navigation>().BuildCount();
  }
}
BENCHMARK(LoadHome)->Unit(benchmark::kMillisecond);

/// The two dear frames of a drag: the one that lifts a room with two pipes, and the one that finds their new ways.
static void DragRoom(benchmark::State& state) {
  EightRooms built;
  const bool measuresLifting = state.range(0) == 0;
  int y = -4;
  for (auto _ : state) {
    const auto Time = [&](bool counts, auto deed) {
      // A room must be lifted before it can be put down, so both halves run in each round, the one
      // not asked for with the clock stopped.
      if (!counts) state.PauseTiming();
      deed();
      built.Wait(0.02f);
      if (!counts) state.ResumeTiming();
    };
    // Room 1 starts at y = -4, so it is first put down at -5, then at -4 again, and each round
    // really moves it.
    y = y == -4 ? -5 : -4;
    Time(measuresLifting, [&] { built.construction->LiftRoom(built.Room(1).object, {0, 500, 0}); });
    Time(!measuresLifting, [&] { built.construction->PlaceLiftedRoom(built.PlaceOf("Parlor", -3, y)); });
  }
}
BENCHMARK(DragRoom)->ArgName("puttingDown")->Arg(0)->Arg(1)->Iterations(20)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
