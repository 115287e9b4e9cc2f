// What the catalogue and a crowded room cost, in processor time: bench_Things
#include <cstdio>
#include <ctime>

#include "engine/drawing/Drawing.h"
#include "engine/input/Window.h"
#include "engine/scene/World.h"
#include "home/DogHome.h"
#include "home/rooms/RoomBase.h"
#include "persistence/scenes/SceneTransition.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

static double Milliseconds(const auto& work) {
  const std::clock_t start = std::clock();
  work();
  return double(std::clock() - start) * 1e3 / CLOCKS_PER_SEC;
}

static double MedianDrawing(World& world) {
  std::vector<double> times;
  for (int i = 0; i < 200; ++i) times.push_back(Milliseconds([&] { world.Get<Drawing>().Draw(); }));
  std::ranges::sort(times);
  return times[times.size() / 2];
}

int main() {
  setenv("GALLIUM_NOOP", "1", true);  // Mesa then draws nothing, so that little but our own work is left
  std::printf("catalogue            %.1f ms\n",
              Milliseconds([] { World().Make("Catalogue")->Add<InventoryManager>(); }));

  const Window window({.isInMemory = true});
  World world;
  world.Get<Drawing>();
  world.LoadScene("01_home");
  while (!GlobalIfAny<SceneTransition>() || !Global<SceneTransition>()->allDogsLoaded) world.Tick(1 / 60.f);
  for (int i = 0; i < 120; ++i) world.Tick(1 / 60.f);
  std::printf("drawing a bare room  %.2f ms\n", MedianDrawing(world));

  std::vector<const RoomCustomizationObject*> things = Global<InventoryManager>()->AllCustomizationObjects();
  std::erase_if(things, [](const auto* entry) { return entry->objectType != CustomizationType::DECORATION; });
  RoomBase& room = *Global<DogHome>()->GetTargetRoom()->Get<RoomBase>();
  for (int i = 0; i < 100; ++i)
    ObjectPlacementManager::PlaceObjectManually(room, *things[size_t(i) % things.size()], {i % 12 * 2, i / 12 * 2}, 0,
                                                true, 0.5f);
  world.Tick(1 / 60.f);
  std::printf("with 100 things      %.2f ms\n", MedianDrawing(world));
}
