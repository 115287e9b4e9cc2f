// A full house: 8 rooms, 10 dogs in the world and 100 in storage, each with a portrait.
#include <benchmark/benchmark.h>

#include "dog/registry/roster/DogRegistration.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Window.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/BuildableManager.h"
#include "home/construction/ConstructionManager.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "persistence/scenes/SceneTransition.h"

static void PlayUntil(World& world, const std::function<bool()>& isSo) {
  do world.Tick(1 / 60.f);
  while (!isSo());
}

static void LoadHome(World& world) {
  world.LoadScene("01_home");
  PlayUntil(world, [&] { return !world.IsLoadingScene() && Global<SceneTransition>()->allDogsLoaded; });
}

static void SaveAndLoad(benchmark::State& state, bool isLoading) {
  Log::isPrinted = false;
  const Window window({.width = 64, .height = 64, .isInMemory = true});
  World world;
  world.Get<Drawing>().isOn = false;
  LoadHome(world);
  if (const auto dogs = Global<DogRegistration>(); dogs->GetAllDogs().empty()) {
    ConstructionManager& home = *Global<ConstructionManager>();
    const Vector3 first = Global<DogHome>()->GetTargetRoom()->Position();
    for (uint64_t i = 1; i < 8; ++i) {
      const Vector3 aside{float(i % 2) * 42, float(i / 2) * 42, 0};
      home.CreateNewRoomAtPos(Resources::Load<BuildableObject>("BuildObjects/Pens/Parlor"), first + aside);
    }
    for (uint64_t left = 0; left < 8; left += 2)
      home.BuildPipe({left, WallDirection::RIGHT}, {left + 1, WallDirection::LEFT});
    for (int i = 0; i < 10; ++i) Global<DogHome>()->TrySpawnDog();
    PlayUntil(world, [&] { return !dogs->HasOutstandingDogRequests(); });
    SaveableDog stored = dogs->GetAllOwnedDogs().front();
    stored.inWorld = false;
    for (stored.dogID = 5000; stored.dogID < 5100; ++stored.dogID) dogs->roster.AddOwnedDog(stored);
  }
  const auto Save = [&] {
    SaveLoadManager::Current()->SaveEverything();
    world.Tick(0);
  };
  Save();
  for (auto _ : state) isLoading ? LoadHome(world) : Save();
}
BENCHMARK_CAPTURE(SaveAndLoad, Save, false)->Unit(benchmark::kMillisecond)->Iterations(10);
BENCHMARK_CAPTURE(SaveAndLoad, UntilTheCurtainLifts, true)->Unit(benchmark::kMillisecond)->Iterations(2);

BENCHMARK_MAIN();
