// What the player's dogs cost as they come home, and a full storage window, in time of this thread alone: bench_Roster
#include <cstdio>

#include "SettledHome.h"
#include "ThreadTime.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/canvas/ScrollArea.h"
#include "player/hud/GUIManagerPens.h"

static double Frame(World& world) {
  return Milliseconds([&] { world.Tick(1 / 60.f); });
}

static void Report(const char* title, std::vector<double> times) {
  std::ranges::sort(times);
  std::printf("%-32s median %.1f, most %.1f ms\n", title, times[times.size() / 2], times.back());
}

/// Each is stored when it has come, so that the frames hold no crowd.
static double LongestFrameOfNewDog(World& world, DogRegistration& dogs) {
  std::optional<uint64_t> dogID;
  dogs.RequestNewDog({.pos = DogHome::GetRoomCenter(Global<DogHome>()->GetTargetRoom()),
                      .callback = [&](Ref<Object> dog) { dogID = dogs.GetIDFromDog(dog); },
                      .randomGenome = true});
  double longest = 0;
  while (!dogID) longest = std::max(longest, Frame(world));
  longest = std::max(longest, Frame(world));
  dogs.StoreDog(*dogID);
  Frame(world);
  return longest;
}

int main() {
  SettledHome settled;
  World& world = settled.world;
  DogRegistration& dogs = *Global<DogRegistration>();

  std::printf("%-32s %.1f ms\n", "first dog's longest frame", LongestFrameOfNewDog(world, dogs));
  std::vector<double> times;
  for (int i = 0; i < 40; ++i) times.push_back(LongestFrameOfNewDog(world, dogs));
  Report("40 more, longest frame of each", times);

  const std::vector<SaveableDog> made = dogs.GetAllOwnedDogs();
  for (size_t i = made.size(); i < 300; ++i) {
    SaveableDog copy = made[i % 40];
    copy.dogID = 100000 + i;
    dogs.roster.AddOwnedDog(copy);
  }
  const double opening = Milliseconds([] { Global<GUIManagerPens>()->ShowDogStorageGUI(); }) + Frame(world);
  std::printf("%-32s %.1f ms\n", "opening a storage of 300", opening);
  for (int i = 0; i < 60; ++i) Frame(world);

  const Ref<ScrollArea> list = world.Find("Stored")->GetBelow<ScrollArea>();
  times.clear();
  for (int i = 0; i <= 120; ++i) {
    list->SetPosition({0, 1 - float(i) / 120});
    times.push_back(Frame(world));
  }
  Report("scrolling through it in 2 s", times);
}
