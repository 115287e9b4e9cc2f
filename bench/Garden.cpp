// What 500 plants and 100 puddles add to a frame, in processor time: bench_Garden
#include <cstdio>

#include "SettledHome.h"
#include "ThreadTime.h"
#include "gut_garden/liquids/Liquid.h"
#include "home/rooms/RoomBase.h"
#include "player/inventory/InventoryManager.h"
#include "player/placement/ObjectPlacementManager.h"

static void Measure(World& world, RoomBase& room) {
  // Two seconds of play pass untimed, so that what was just placed or spilt has time to settle.
  for (int i = 0; i < 120; ++i) world.Tick(1 / 60.f);
  const double frame = MedianMilliseconds([&] { world.Tick(1 / 60.f); });
  const double drawing = MedianMilliseconds([&] { world.Get<Drawing>().Draw(); });
  std::printf("%3zu plants, %3zu puddles: a frame %.2f ms, of which drawing %.2f ms\n", room.placedPlants.size(),
              room.placedPuddles.size(), frame, drawing);
}

int main() {
  SettledHome settled;
  World& world = settled.world;
  RoomBase& room = *Global<DogHome>()->GetTargetRoom()->Get<RoomBase>();
  // The baseline, to compare with the second line.
  Measure(world, room);

  const auto& daisy = *Global<InventoryManager>()->GetCustomizationObjectForPath("RoomCustomization/Plants/Daisy");
  // Rows of 25: the first coordinate runs from 4 to 100, the second from 4 to 61, and no two
  // daisies share a square.
  for (int i = 0; i < 500; ++i) ObjectPlacementManager::PlacePlant(room, daisy, {4 + i % 25 * 4, 4 + i / 25 * 3});
  for (int i = 0; i < 100; ++i) {
    // Rows of 13, two squares apart: the last puddle, 99, goes to 18, 16.
    const Vector3 place = room.GetWorldPositionForGridSquare({2 + i % 13 * 2, 2 + i / 13 * 2});
    Liquid::Spill(LiquidType::BARF, place + Vector3{0, 1, 0}, false);
  }
  Measure(world, room);
}
