// What dogs cost to build, in time of this thread alone, and how many triangles they have: bench_Looks [dogs]
#include <cstdio>

#include "ThreadTime.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/roster/DogCreation.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Window.h"

static void Report(const char* title, std::vector<double> values, const char* unit) {
  std::ranges::sort(values);
  const auto At = [&](double share) { return values[size_t(share * double(values.size() - 1))]; };
  std::printf("  %-16s median %.4g, nine in ten %.4g, most %.4g %s\n", title, At(0.5), At(0.9), At(1), unit);
}

/// Builds random dogs one after the other. The first ones also read their pictures and models from files.
static void Measure(World& world, const char* title, int dogs, std::function<void(DogLooks&)> overrideLooks = {}) {
  std::vector<double> longestFrames, frames, triangles;
  for (int i = 0; i < dogs; ++i) {
    Ref<Object> dog;
    const DogRequest wish{
        .callback = [&](Ref<Object> made) { dog = made; }, .randomGenome = true, .overrideLooks = overrideLooks};
    std::vector<double> times{Milliseconds([&] { DogCreation::Make(world, wish); })};
    while (!dog) times.push_back(Milliseconds([&] { world.Tick(1 / 60.f); }));
    times.push_back(Milliseconds([&] { world.Tick(1 / 60.f); }));  // its first step and its first picture
    longestFrames.push_back(std::ranges::max(times));
    frames.push_back(double(times.size()));
    triangles.push_back(0);
    for (const Ref<MeshRenderer>& skin : dog->GetAllBelow<MeshRenderer>())
      triangles.back() += double(skin->mesh->Part(0).count) / 3;
    dog->RemoveNow();
    world.Tick(1 / 60.f);  // which frees it
  }
  std::printf("%d %s\n", dogs, title);
  Report("longest frame", longestFrames, "ms");
  Report("frames", frames, "");
  Report("triangles", triangles, "");
}

static void Overdo(DogLooks& looks) {
  looks.build.front = looks.build.back = {.pairs = 15, .girth = -0.55f};
  looks.build.length = 0.75f;
  looks.build.height = looks.build.width = 2.3f;  // the most that capped genes give
  looks.chosenPatternType = PatternType::REPEATING;
  looks.chosenTailType = TailType::PLUME;
  looks.chosenWingType = WingType::ANGEL;
  looks.chosenTailNumber = 3;
  looks.chosenHeadCount = 4;
}

int main(int count, char** words) {
  setenv("GALLIUM_NOOP", "1", true);  // Mesa then draws nothing, so that little but our own work is left
  const Window window({.isInMemory = true});
  World world;
  world.Get<Drawing>();
  world.Make("Camera")->Add<Camera>()->object->SetPosition({0, 1, -20});
  world.Make(Template("Dogs/Loaders"));
  world.Tick(1 / 60.f);
  Measure(world, "first dog, for which the driver compiles shaders", 1);
  Measure(world, "random dogs", count > 1 ? std::atoi(words[1]) : 500);
  Measure(world, "huge dogs with 60 legs, 3 tails, 4 heads and wings", 20, Overdo);
}
