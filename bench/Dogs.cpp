// What random dogs' bodies can do, and what they cost.
// Usage: bench_Dogs [stand|getup|reflexes|poses|limp|legs|cost] [dogs] [grown|bred] [first seed]
#include <cstdio>
#include <ctime>

#include "DogReport.h"
#include "dog/body/developer/WalkTrials.h"

// Steps should not ask for memory.
static long allocations = 0;
void* operator new(size_t size) {
  ++allocations;
  return std::malloc(size);
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}

static Outcome Stand(const TrialDog& dog, int i) {
  const StandResult result = TryStanding(dog, i, 30);
  return {result.stood, result.jitter * 1000};
}

static auto GetUp(Fall fall) {
  return [fall](const TrialDog& dog, int i) { return Timed(TryGettingUp(dog, i, fall, 20)); };
}

static Outcome GivePaw(const TrialDog& dog, int i) {
  const PawResult result = TryGivingPaw(dog, i);
  return {result.IsGood(), result.highest};
}

static Outcome Sit(const TrialDog& dog, int i) {
  const SitResult result = TrySitting(dog, i);
  return {result.IsGood(), result.slope};
}

static Outcome GoLimp(const TrialDog& dog, int i) {
  const LimpResult result = TryGoingLimp(dog, i, false);
  return {result.height < 0.5f && result.stands, result.height * 100};
}

static Outcome RollOver(const TrialDog& dog, int i) {
  const LimpResult result = TryGoingLimp(dog, i, true);
  return {result.wasOnBack && result.stands, result.height * 100};
}

/// Twenty dogs that sleep, and then walk side by side.
static void Cost() {
  World world;
  AddTrialFloor(world);
  std::vector<Ref<LegController>> hubs;
  for (int i = 0; i < 20; ++i)
    hubs.push_back(MakeDogBody(world, {}, {float(i % 4) * 10, 0, float(i / 4) * 10})->Get<LegController>());
  const auto Measure = [&](const char* title) {
    static constexpr int steps = 300;
    for (int step = 0; step < 2 * steps; ++step) world.Tick(world.clock.step);
    const long before = allocations;
    const std::clock_t start = std::clock();  // of this program alone, however busy the machine is
    for (int step = 0; step < steps; ++step) world.Tick(world.clock.step);
    std::printf("20 dogs %s: %.2f ms and %.2f allocations a step\n", title,
                double(std::clock() - start) * 1000 / CLOCKS_PER_SEC / steps, double(allocations - before) / steps);
  };
  Measure("asleep");
  for (const Ref<LegController>& hub : hubs) WalkOn(*hub, 0);
  Measure("walking");
}

int main(int argc, char** argv) {
  const DogBench bench(argc, argv);
  if (bench.Wants("stand")) bench.Report("stand 30 s", "mm/s", Stand);
  if (bench.Wants("getup")) {
    bench.Report("up from side", "s", GetUp(Fall::OnSide));
    bench.Report("up from back", "s", GetUp(Fall::OnBack));
    bench.Report("thrown", "s", GetUp(Fall::Thrown));
  }
  if (bench.Wants("reflexes"))
    bench.Report("load off back", "s", [](auto& dog, int i) { return Timed(TryThrowingOff(dog, i, 15)); });
  if (bench.Wants("poses")) {
    bench.Report("give paw", "degrees", GivePaw);
    bench.Report("sit", "degrees", Sit);
  }
  if (bench.Wants("limp")) {
    bench.Report("go limp", "% high", GoLimp);
    bench.Report("roll over", "% high", RollOver);
  }
  if (bench.isGrown) return 0;
  if (bench.Wants("legs")) {
    DogBench::ReportLegs("stand 30 s", "mm/s", Stand);
    DogBench::ReportLegs("up from side", "s", GetUp(Fall::OnSide));
  }
  if (bench.Wants("cost")) Cost();
}
