// What random dogs' bodies can do, and what they cost. Usage: bench_Dogs [stand|getup|grown|reflexes|legs|cost|trace]
// [bodies]
#include <cstdio>
#include <ctime>

#include "DogReport.h"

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

static void Describe(int body) {
  const BodyBuild build = TrialBuild(body);
  std::printf("  failed: body %d, scale %.2f, legs %+.2f, girth %+.2f, length %+.2f\n", body, double(build.scale),
              double(build.front.top), double(build.front.girth), double(build.length));
}

static void Stand(int bodies) {
  const auto results = Collect<StandResult>(bodies, [](int i) { return TryStanding(TrialBuild(i), i, 30); });
  Report(
      "stand 30 s", bodies, [&](int i) { return results[i].stood; }, [&](int i) { return results[i].jitter * 1000; },
      "mm/s");
}

static void GetUp(int bodies) {
  static constexpr std::pair<Fall, const char*> falls[] = {
      {Fall::OnSide, "up from side"}, {Fall::OnBack, "up from back"}, {Fall::Thrown, "thrown"}};
  for (const auto& [fall, title] : falls) {
    const auto times = Collect<float>(bodies, [how = fall](int i) { return TryGettingUp(TrialBuild(i), i, how, 20); });
    Report(
        title, bodies, [&](int i) { return times[i] >= 0; }, [&](int i) { return times[i]; }, "s");
    for (int i = 0; i < bodies; ++i)
      if (times[i] < 0) Describe(i);
  }
}

/// The same with dogs that are grown from random genomes.
static void Grown(int bodies) {
  struct Result {
    bool stood;
    float jitter, fromSide, fromBack;
  };
  const auto results = Collect<Result>(bodies, [](int i) {
    const GrownDog dog = RandomGrownDog(i);
    const StandResult standing = TryStanding(dog, i, 20);
    return Result{standing.stood, standing.jitter, TryGettingUp(dog, i, Fall::OnSide, 20),
                  TryGettingUp(dog, i, Fall::OnBack, 20)};
  });
  std::vector<float> jitters;
  for (const Result& result : results) jitters.push_back(result.jitter * 1000);
  const auto Count = [&](auto isDone) { return int(std::ranges::count_if(results, isDone)); };
  std::printf("grown from genomes: stand %d (%.3g mm/s), up from side %d, up from back %d of %d\n",
              Count([](const Result& r) { return r.stood; }), double(Median(jitters)),
              Count([](const Result& r) { return r.fromSide >= 0; }),
              Count([](const Result& r) { return r.fromBack >= 0; }), bodies);
  for (int i = 0; i < bodies; ++i)
    if (!results[i].stood || results[i].fromSide < 0 || results[i].fromBack < 0)
      std::printf("  failed: dog %d, stood %d, side %.1f s, back %.1f s\n", i, results[i].stood,
                  double(results[i].fromSide), double(results[i].fromBack));
}

static void Reflexes(int bodies) {
  const auto times = Collect<float>(bodies, [](int i) { return TryThrowingOff(TrialBuild(i), i, 15); });
  Report(
      "load off back", bodies, [&](int i) { return times[i] >= 0; }, [&](int i) { return times[i]; }, "s");
  const auto paws = Collect<PawResult>(bodies, [](int i) { return TryGivingPaw(TrialBuild(i), i); });
  Report(
      "give paw", bodies, [&](int i) { return paws[i].highest > 35 && paws[i].stands; },
      [&](int i) { return paws[i].highest; }, "degrees");
}

static void Legs(int bodies) {
  const auto Try = [&](const char* title, const BodyBuild& build) {
    struct Result {
      bool stood, gotUp;
    };
    const auto results = Collect<Result>(bodies, [&](int i) {
      BodyBuild own = build;
      own.scale = 0.5f + float(i) / float(bodies);
      return Result{TryStanding(own, i, 10).stood, TryGettingUp(own, i, Fall::OnSide, 20) >= 0};
    });
    std::printf("%-34s stand %3d, get up %3d of %d\n", title, int(std::ranges::count(results, true, &Result::stood)),
                int(std::ranges::count(results, true, &Result::gotUp)), bodies);
  };
  for (int front = 1; front <= 4; ++front)
    for (int back = 1; back <= 4; back += 3) {
      BodyBuild build;
      build.front.pairs = front;
      build.back.pairs = back;
      Try((std::to_string(front) + " front pairs, " + std::to_string(back) + " back pairs").c_str(), build);
    }
  BodyBuild build;
  build.front.hasLeft = false;
  Try("front left leg missing", build);
  build.back.hasRight = false;
  Try("and the back right one", build);
  build = {};
  build.back.hasRight = false;
  Try("back right leg missing", build);
  build.back.hasLeft = false;
  Try("no back legs", build);
}

/// One dog, lying on its back at first, ten lines a second.
static void Trace(int body) {
  DogTrial trial(body < 0 ? BodyBuild() : TrialBuild(body), std::max(body, 0), float(body) * 37);
  trial.LayDown(180);
  for (int i = 0; i < 500; ++i) {
    trial.Tick();
    if (i % 5) continue;
    const Vector3 at = trial.hub->bodyFront->Position(), angles = trial.hub->bodyFront->Rotation().Angles();
    std::printf("%5.2f s  at %6.2f %5.2f %6.2f  angles %4.0f %4.0f %4.0f  feet ", double(i) * 0.02, double(at.x),
                double(at.y), double(at.z), double(angles.x), double(angles.y), double(angles.z));
    for (const Ref<Object>& leg : trial.hub->GetAllLegs())
      std::printf("%c", trial.hub->IsLegGrounded(*leg) ? '#' : '.');
    std::printf("\n");
  }
}

static void Cost() {
  for (const int count : {1, 10, 20}) {
    World world;
    AddTrialFloor(world);
    std::vector<Ref<Object>> dogs;
    for (int i = 0; i < count; ++i)
      dogs.push_back(MakeDogBody(world, {}, {float(i % 5) * 5, 0, float(i / 5) * 4}, float(i) * 37));
    std::printf("%2d dogs", count);
    for (const bool maySleep : {false, true}) {
      double time = 0;
      long asked = 0;
      for (int step = 0; step < 800; ++step) {
        if (!maySleep)
          for (const Ref<Object>& dog : dogs)
            for (const Ref<Body>& body : dog->GetAllBelow<Body>()) body->Wake();
        const long before = allocations;
        const std::clock_t start = std::clock();  // of this program alone, however busy the machine is
        world.Tick(0.02f);
        if (step >= 600) asked += allocations - before;
        if (step >= 600) time += double(std::clock() - start) * 1e6 / CLOCKS_PER_SEC;
      }
      std::printf("  %s %6.0f us a step, %g allocations", maySleep ? "asleep" : "awake", time / 200,
                  double(asked) / 200);
    }
    std::printf("\n");
  }
}

int main(int argc, char** argv) {
  const std::string what = argc > 1 ? argv[1] : "all";
  const int bodies = argc > 2 ? std::atoi(argv[2]) : 240;
  if (what == "trace") return Trace(argc > 2 ? bodies : -1), 0;
  const auto Wants = [&](const char* name) { return what == "all" || what == name; };
  std::printf("%-14s  scale %s, %s, %s, %s\n", "", sizeClassNames[0], sizeClassNames[1], sizeClassNames[2],
              sizeClassNames[3]);
  if (Wants("stand")) Stand(bodies);
  if (Wants("getup")) GetUp(bodies);
  if (Wants("grown")) Grown(bodies);
  if (Wants("reflexes")) Reflexes(bodies);
  if (Wants("legs")) Legs(std::min(bodies, 48));
  if (Wants("cost")) Cost();
}
