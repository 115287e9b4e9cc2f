/*
 * Times the search for a free place when it has to fail. FullRoom packs one room with a grid of
 * blocks and puts a newcomer in its midst, and the benchmark asks that newcomer again and again to
 * move somewhere good. Success ends the run with an error, so the figures stand only for searches
 * that found nothing.
 */
#include <benchmark/benchmark.h>

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/RaycastUtil.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"

/// A room of 24 x 16 x 10 m so full of things that nothing finds a free spot.
struct FullRoom {
  World world;
  Ref<BoundingBoxComponent> newcomer;

  Ref<Object> AddBlock(const Box& place, int layer = Layers::defaultLayer) {
    const Ref<Object> block = world.Make("Block");
    block->layer = layer;
    block->SetPosition(place.centre);
    block->Add<BoxCollider>()->SetShape({{}, place.half});
    return block;
  }

  FullRoom(float thing, bool areTurned, float size) {
    const auto registry = world.Make("Registry")->Add<ObjectRegistration>();
    ObjectRegistration::registryRef = registry;
    registry->RegisterGlobalObject(world.Make("Home")->Add<DogHome>()->object, GlobalObject::DOG_HOME);
    const auto construction = world.Make("Construction")->Add<ConstructionManager>();
    registry->RegisterGlobalObject(construction->object, GlobalObject::CONSTRUCTION_MANAGER);

    const Ref<Object> room = AddBlock({{0, -0.5f, 0}, {12, 0.5f, 8}}, Layers::stageLayer);
    room->Add<BuildObjectInfo>()->UID = 1;
    // The floor's centre lies at y = -0.5, so 5.5 above it is y = 5, halfway up the 10 m of
    // height.
    room->Add<BoundingBoxComponent>()->containmentCenterOffset = {0, 5.5f, 0};
    room->Get<BoundingBoxComponent>()->containmentOffset = {0, 4.5f, 0};
    room->Add<RoomBase>();
    construction->AddRoom(room);

    // `thing` is half a block's side, so steps of twice that make unturned blocks touch: at 1
    // there are 12 x 5 x 8 = 480. At 3 the grid overshoots the room, its top layer reaching y =
    // 12.
    for (float x = thing; x < 24; x += 2 * thing)
      for (float y = thing; y < 10; y += 2 * thing)
        for (float z = thing; z < 16; z += 2 * thing) {
          const Ref<Object> block = AddBlock({{x - 12, y, z - 8}, {thing, thing, thing}});
          if (areTurned) block->SetRotation(Quaternion::FromAngles({x * 50, y * 70, z * 90}));
        }
    newcomer = AddBlock({{0.1f, 5, 0.1f}, {size, size, size}})->Add<BoundingBoxComponent>();
    world.Tick(0.01f);
  }
};

static void SearchFullRoom(benchmark::State& state) {
  // Arguments are whole numbers, hence the tenths: 10, 1, 3 means turned blocks of half side 1 and
  // a newcomer of half side 0.3.
  FullRoom room(float(state.range(0)) / 10, state.range(1), float(state.range(2)) / 10);
  for (auto _ : state)
    if (room.newcomer->MoveToGoodLocation(1)) return state.SkipWithError("there was a free spot");
}
BENCHMARK(SearchFullRoom)
    ->ArgNames({"thing", "turned", "size"})
    ->Args({10, 0, 2})
    ->Args({10, 1, 3})
    ->Args({5, 1, 3})
    ->Args({30, 0, 2})
    ->Args({10, 1, 10})
    ->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
