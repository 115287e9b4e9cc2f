// What it costs a frame that 20 dogs show their moods, part by part: bench_Moods
#include <chrono>
#include <cstdio>

#include "dog/body/appendages/BoneSway.h"
#include "dog/body/appendages/TailController.h"
#include "dog/body/appendages/WingController.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/skin/DogCreaseController.h"
#include "dog/body/skin/SkinFoldHelper.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/roster/DogCreation.h"

template <class T>
static void Measure(World& world, const char* name) {
  const std::vector<Ref<T>> all = world.FindComponents<T>();
  static constexpr int frames = 200;
  const auto start = std::chrono::steady_clock::now();
  // The parts are called directly and the world does not tick meanwhile, so nothing else gets into
  // the time.
  for (int frame = 0; frame < frames; ++frame)
    for (const Ref<T>& each : all) {
      each->EachFrame();
      each->EachStep();
    }
  const std::chrono::duration<double, std::micro> time = std::chrono::steady_clock::now() - start;
  // Divided by the frames but not by the number of parts: 40 ms in all is 200 us a frame for all
  // of them together.
  std::printf("%-22s %4zu of them %8.1f us a frame\n", name, all.size(), time.count() / frames);
}

int main() {
  World world;
  world.Make(Template("Dogs/Loaders"));
  const Ref<Object> toy = world.Make("Toy");
  toy->SetPosition({0, 3, -10});
  for (int i = 0; i < 20; ++i) {
    bool isDone = false;
    DogRequest request{.pos = {float(i) * 5, 0, 0}, .callback = {}, .randomGenome = true};
    // It writes to isDone, a local of this round, by reference. The loop below ticks until that is
    // set, so the callback runs while the variable still exists.
    request.callback = [&](Ref<Object> dog) {
      dog->Get<FaceController>()->FocusOnTarget(toy);
      isDone = true;
    };
    // Gives each dog the same kind of wings, whatever its random genome says, so that there are
    // wings to time.
    request.overrideLooks = [](DogLooks& looks) { looks.chosenWingType = WingType::BAT; };
    DogCreation::Make(world, std::move(request));
    while (!isDone) world.Tick(0.02f);
  }
  Measure<FaceController>(world, "heads and faces");
  Measure<TailController>(world, "tails");
  Measure<WingController>(world, "wings");
  Measure<BoneSway>(world, "ears and tips that sway");
  Measure<DogCreaseController>(world, "creases");
  Measure<SkinFoldHelper>(world, "folds");
}
