#include <benchmark/benchmark.h>

#include "ThreadTime.h"
#include "dog/mind/Minds.h"
#include "dog/mind/senses/DogState.h"

/// Ten dogs among a hundred things.
struct Crowd : Minds {
  Crowd() {
    for (int i = 1; i < 10; ++i) Adopt({float(i % 5 * 5 - 10), 0, float(i / 5 * 8 - 4)});
    for (int i = 0; i < 100; ++i) Spawn(i % 2 ? kibble : bone, {float(i % 20) * 1.4f - 13, 3, float(i / 20) * 4 - 8});
    Wait(5);
  }
  void TestBody() override {}
};

/// All that the minds do in a frame. They are taken out of the world's calls, so that the rest is not timed.
static void MindsOfAFrame(benchmark::State& state) {
  Crowd crowd;
  std::vector<Ref<Component>> minds;
  for (const Ref<Object>& dog : crowd.dogs->GetAllDogs()) {
    minds.insert(minds.end(), {dog->Get<DogAI>(), dog->Get<DoggyBrain>(), dog->Get<DogState>()});
    std::ranges::copy(dog->Get<DogAI>()->GetAllBehaviors(), std::back_inserter(minds));
  }
  for (const Ref<Component>& mind : minds) mind->Disable();
  for (auto _ : state) {
    state.PauseTiming();
    crowd.Frame();
    state.ResumeTiming();
    for (const Ref<Component>& mind : minds) mind->EachFrame();
  }
}
BENCHMARK(MindsOfAFrame)->Iterations(3600)->Unit(benchmark::kMillisecond);

/// The widest there is: everything on everything, and a path.
static void OneChoice(benchmark::State& state) {
  Crowd crowd;
  std::vector<double> times;
  for (auto _ : state) {
    state.PauseTiming();
    crowd.Frame();
    state.ResumeTiming();
    const double start = BusyMilliseconds();
    benchmark::DoNotOptimize(crowd.ai->ChooseBehavior(crowd.ai->FindCandidates({.forceInterrupt = true})));
    times.push_back(BusyMilliseconds() - start);
  }
  state.counters["worst ms"] = std::ranges::max(times);
  state.counters["over 2 ms"] = double(std::ranges::count_if(times, [](double time) { return time > 2; }));
}
BENCHMARK(OneChoice)->Iterations(300)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
