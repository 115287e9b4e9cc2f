// What the catalogue and a crowded room cost, in processor time: bench_Things
#include <cstdio>

#include "SettledHome.h"
#include "ThreadTime.h"
#include "home/rooms/RoomBase.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

static double MedianDrawing(World& world) {
  return MedianMilliseconds([&] { world.Get<Drawing>().Draw(); });
}

int main() {
  std::printf("catalogue            %.1f ms\n",
              Milliseconds([] { World().Make("Catalogue")->Add<InventoryManager>(); }));

  SettledHome settled;
  World& world = settled.world;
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
