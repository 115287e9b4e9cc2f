#include "engine/drawing/Drawing.h"

#include <benchmark/benchmark.h>

#include "dog/genome/looks/DogLooks.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/drawing/CosyRoom.cpp"
#include "engine/drawing/effects/Outline.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/input/Window.h"

/// Mesa then takes all calls but draws nothing, so that only our own work is left. Elsewhere the driver's counts too.
static const int isDriverIdle = setenv("GALLIUM_NOOP", "1", true);

/// A furnished room with 20 creatures of 15 parts, 300 sparks and a screen full of buttons.
struct FullRoom {
  FullRoom() {
    const Ref<Canvas> canvas = world.Make("Screen")->Add<Canvas>();
    canvas->isOnScreen = true;
    for (int i = 0; i < 40; ++i)
      world.Make(Template("interface/Button"), {}, canvas->object)
          ->Get<CanvasArea>()
          ->SetPosition(
              {float(i % 10) * 120 - 540, i < 20 ? -320.f + 70 * float(i / 10) : 180 + 70 * float(i / 10 - 2)});
    const Ref<Particles> sparks = world.Make("Sparks")->Add<Particles>();
    sparks->object->SetPosition({0, 2, 0});
    sparks->duration = 1e6f;
    sparks->bursts = {{0, {300, 300}}};
    sparks->lifetime = {1e6f, 1e6f};
    sparks->speed = {0.001f, 0.001f};
    drawing.quality = Quality::High;
    world.Tick(0.02f);
  }
  Window window{{.isInMemory = true}};
  World world;
  CosyRoom room{world, 20};
  Drawing& drawing = world.Get<Drawing>();
};

/// Preparing and handing over a frame: the CPU column counts, for it is the time of this thread alone.
static void PrepareFrame(benchmark::State& state) {
  FullRoom full;
  float time = 0;
  for (auto _ : state) {
    state.PauseTiming();
    full.room.Move(time += 0.02f);
    state.ResumeTiming();
    full.drawing.Draw();
  }
}
BENCHMARK(PrepareFrame)->Unit(benchmark::kMillisecond);

static void PrepareFrameWithOutlines(benchmark::State& state) {
  FullRoom full;
  for (int i = 0; i < 3; ++i) full.room.creatures[size_t(i)]->Add<Outline>()->Show({1, 1, 0, 1});
  for (auto _ : state) full.drawing.Draw();
}
BENCHMARK(PrepareFrameWithOutlines)->Unit(benchmark::kMillisecond);

/// The game's own dogs, each as its genome wants it: how many there are is told beside the time.
static void PrepareDogs(benchmark::State& state) {
  const Window window({.isInMemory = true});
  World world;
  Drawing& drawing = world.Get<Drawing>();
  drawing.quality = Quality::High;
  drawing.isOn = false;
  world.LoadScene("dogs-random");
  for (int i = 0; i < 50; ++i) world.Tick(0.02f);
  drawing.isOn = true;
  drawing.Draw();
  for (auto _ : state) drawing.Draw();
  state.counters["dogs"] = double(world.FindComponents<DogLooks>().size());
  state.counters["meshes"] = double(world.FindComponents<MeshRenderer>().size());
}
BENCHMARK(PrepareDogs)->Unit(benchmark::kMillisecond);

static void MoveParticles(benchmark::State& state) {
  World world;
  const Ref<Particles> sparks = world.Make("Sparks")->Add<Particles>();
  sparks->duration = 1e6f;
  sparks->bursts = {{0, {300, 300}}};
  sparks->lifetime = {1e6f, 1e6f};
  sparks->gravity = 0.1f;
  for (auto _ : state) world.Tick(0.02f);
}
BENCHMARK(MoveParticles)->Unit(benchmark::kMicrosecond);

/// The same work on any machine and in any hour: 100,000 sines. Where it takes longer than 1 ms, so may all the rest.
static void Reference(benchmark::State& state) {
  for (auto _ : state) {
    float sum = 0;
    for (int i = 0; i < 100'000; ++i) sum += std::sin(float(i));
    benchmark::DoNotOptimize(sum);
  }
}
BENCHMARK(Reference)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
