#pragma once
#include "TestData.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/developer/DogTrials.h"
#include "dog/body/walking/WalkController.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/BuildableManager.h"
#include "home/construction/ConstructionManager.h"
#include "home/construction/NodeAssociationController.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"
#include "player/inventory/InventoryManager.h"

/// The services of the home without its screens, and the rooms and pipes that ship. For tests and benchmarks.
struct BuiltHome {
  using enum WallDirection;

  BuiltHome() {
    if (!std::ranges::count(Resources::roots, testData)) Resources::roots.push_back(testData);
    const bool isLogPrinted = std::exchange(Log::isPrinted, false);  // they complain of the missing scene
    world.Make(Template("tests/HomeServices"), Vector3{});
    Log::isPrinted = isLogPrinted;
    construction = Global<ConstructionManager>();
    home = Global<DogHome>();
  }

  static const BuildableObject* Pen(const std::string& name) {
    return Global<BuildableManager>()->GetObjectForPath("BuildObjects/Pens/" + name);
  }
  /// Where a room of that kind stands when it is attached to an absolute cell.
  static Vector3 PlaceOf(const std::string& pen, int x, int y) {
    return ConstructionGrid::GetRoomPosForCoords({x, y}, {pen == "Parlor" ? 5 : 4});
  }
  uint64_t AddRoom(const std::string& pen, int x, int y) {
    return construction->CreateNewRoomAtPos(Pen(pen), PlaceOf(pen, x, y))->Get<RoomBase>()->GetUID();
  }
  RoomBase& Room(uint64_t roomID) const { return *construction->GetRoomForUID(roomID); }
  Vector3 FloorOf(uint64_t roomID) const { return Room(roomID).object->Position() - Vector3{0, 9.5f, 0}; }

  std::vector<PipeEnd> ConnectorsOf(uint64_t roomID) const {
    std::vector<PipeEnd> all;
    for (const Ref<WallBase>& wall : Room(roomID).allWalls)
      for (const WallStateStructure& one : wall->wallStateStructures)
        all.push_back({roomID, wall->wallDirection, one.label});
    return all;
  }

  void MoveRoom(uint64_t roomID, Vector3 to) {
    construction->LiftRoom(Room(roomID).object, {0, 500, 0});
    construction->PlaceLiftedRoom(to);
    Wait(0.02f);
  }

  Ref<Object> Spawn(const std::string& item, Vector3 at) {
    const Ref<Object> thing = home->TrySpawnItem(Global<InventoryManager>()->GetItemForPath(item), at, {}, false);
    Wait(0.02f);
    return thing;
  }

  /// It does nothing by its own will.
  Ref<Object> AddDog(DogRequest request) {
    Ref<Object> made;
    request.callback = [&](Ref<Object> dog) { made = dog; };
    Global<DogRegistration>()->RequestNewDog(request);
    WaitUntil(20, [&] { return bool(made); });
    made->Get<DogAI>()->SetEnabled(false);
    return made;
  }

  Ref<Object> AddBaseDog(Vector3 place) {
    return AddDog({.pos = place, .useBaseGeneWithoutMutation = true, .customDogAge = DogAge::ADULT});
  }

  /// Seconds until it has walked to the middle of that room, or -1. Like a mind, it tries again when it gives up.
  float Send(Ref<Object> dog, uint64_t roomID, float patience) {
    const Ref<Object> target = world.Make("Target");
    target->SetPosition(FloorOf(roomID) + Vector3{0, 0.1f, 0});
    const auto hub = dog->Get<LegController>();
    const double began = world.clock.now;
    const bool hasArrived = WaitUntil(patience, [&] {
      if (!dog || (hub->bodyFront->Position() - target->Position()).Length() < 4.5f) return true;
      if (!hub->IsWalking() && hub->walkControllerRef->SetPathingTarget(target, {}, {.isGroundPosition = true}))
        hub->StartSimulatedWalk();
      return false;
    });
    if (!hasArrived || !dog) return -1;
    hub->walkControllerRef->RemoveFacingTarget();
    hub->StopSimulatedWalk();
    return float(world.clock.now - began);
  }

  static std::optional<uint64_t> RoomOf(Ref<Object> obj) { return obj->Get<BoundingBoxComponent>()->GetRoomUID(true); }
  static bool IsInPipe(Ref<Object> dog) { return dog->Get<NodeAssociationController>()->IsInPipe(); }

  bool WaitUntil(float patience, const std::function<bool()>& isDone) {
    for (const double end = world.clock.now + patience - 0.01; world.clock.now < end;) {
      world.Tick(0.02f);
      if (isDone()) return true;
    }
    return false;
  }
  void Wait(float seconds) {
    WaitUntil(seconds, [] { return false; });
  }

  World world;
  Ref<ConstructionManager> construction;
  Ref<DogHome> home;
};
