// How well random dogs get about. Usage: bench_Walks [walk|steer|ahead|behind|turn|room|carry|cross|legs] [dogs]
// [grown|bred] [first seed]
#include "DogReport.h"
#include "dog/body/developer/WalkTrials.h"

static auto Walk(float turn) {
  return [turn](const TrialDog& dog, int i) {
    const WalkResult result = TryWalking(dog, i, i / sizeClasses % 2 ? turn : -turn, 10);
    return Outcome{result.IsGood(), result.distance};
  };
}

static auto Reach(float bearing) {
  return [bearing](const TrialDog& dog, int i) { return Timed(TryReaching(dog, i, bearing, 5, 30)); };
}

int main(int argc, char** argv) {
  const DogBench bench(argc, argv);
  if (bench.Wants("walk")) bench.Report("walk 10 s", "m x scale", Walk(0));
  if (bench.Wants("steer")) bench.Report("35 degrees off", "m x scale", Walk(35));
  if (bench.Wants("ahead")) bench.Report("reach 5 m ahead", "s", Reach(0));
  if (bench.Wants("behind")) bench.Report("reach 5 m behind", "s", Reach(180));
  if (bench.Wants("turn"))
    bench.Report("turn in a corner", "s", [](auto& dog, int i) { return Timed(TryTurningInCorner(dog, i, 15)); });
  if (bench.Wants("room"))
    bench.Report("through a room", "s", [](auto& dog, int i) { return Timed(TryFollowingCorners(dog, i, 60)); });
  if (bench.Wants("carry"))
    for (const char* load : {"Special/DirtClump", "Toys/Bone", "Toys/Duck", "Toys/Ball"})
      bench.Report(load, "s",
                   [&](auto& dog, int i) { return Timed(TryCarrying(dog, i, std::string("things/") + load, 8, 40)); });
  if (bench.Wants("cross"))
    bench.Report("across 34 m", "s", [](auto& dog, int i) { return Timed(TryCrossing(dog, i, 90)); });
  if (bench.Wants("legs") && !bench.isGrown) DogBench::ReportLegs("walk 10 s", "m x scale", Walk(0));
}
