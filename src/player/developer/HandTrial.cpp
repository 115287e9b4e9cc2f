/*
 * Furnishes the target room once the scene has started: furniture first, then items, then dogs.
 * Dogs arrive through callbacks, so isReady is raised only when no request is outstanding.
 * Independently of that, EachFrame keeps holding back the registered dogs.
 */
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/rooms/RoomBase.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryManager.h"
#include "player/placement/ObjectPlacementManager.h"

/// Fills the first room with things to try the hand on. Its dogs do nothing but what they are told.
class HandTrial : public Component {
 public:
  /// Places are measured from the middle of the floor.
  struct Thing {
    std::string name;  // of a dog; else its path in the catalogue
    Vector3 place;
    FIELDS(name, place)
  };
  std::vector<Thing> dogs, items, furniture;
  bool isReady = false;
  FIELDS(dogs, items, furniture, isReady)

  void Begin() override { Run(FillRoutine()); }
  void EachFrame() override {
    // Repeated each frame, which also covers dogs that join the registry later.
    for (const Ref<Object>& dog : Global<DogRegistration>()->GetAllDogs()) {
      dog->Get<DogAI>()->SetGracePeriodTimer();
      dog->Get<DogAI>()->LockDistractions();
    }
  }

 private:
  Routine FillRoutine() {
    while (!Global<SceneManagerBase>()->HasSceneStarted()) co_await NextFrame();
    const Ref<RoomBase> room = Global<DogHome>()->GetTargetRoom()->Get<RoomBase>();
    const Vector3 middle = room->object->Position();
    const Cell middleCell = ObjectPlacementManager::GetGridSquareForPositionAndRoom(middle, *room);
    // Height comes from the grid square under the middle, x and z from the room itself. With the
    // middle at {10, 5, 20} and a square at height 0, the place {1, 0, 2} ends up at {11, 0, 22}.
    const Vector3 floor{middle.x, room->GetWorldPositionForGridSquare(middleCell).y, middle.z};
    const auto catalogue = Global<InventoryManager>();
    for (const Thing& thing : furniture) {
      // Furniture goes to a grid square, so its place is only as exact as the grid; items and dogs
      // below use theirs as given.
      const Cell cell = ObjectPlacementManager::GetGridSquareForPositionAndRoom(floor + thing.place, *room);
      // The name must be a path that the catalogue knows, because the result is dereferenced at
      // once.
      ObjectPlacementManager::PlaceObjectManually(*room, *catalogue->GetCustomizationObjectForPath(thing.name), cell, 0,
                                                  true);
    }
    for (const Thing& thing : items)
      Global<DogHome>()->TrySpawnItem(catalogue->GetItemForPath(thing.name), floor + thing.place, {}, false);
    for (const Thing& thing : dogs) RequestDog(thing.name, floor + thing.place);
    while (Global<DogRegistration>()->HasOutstandingDogRequests()) co_await NextFrame();
    isReady = true;
  }

  static void RequestDog(const std::string& name, Vector3 place) {
    const auto registry = Global<DogRegistration>();
    // The callback may run after this method has returned, so it captures copies of the name and
    // the registry handle.
    registry->RequestNewDog({.pos = place,
                             .callback =
                                 [=](Ref<Object> dog) {
                                   // A request can end without a dog; then there is nothing to
                                   // name.
                                   if (!dog) return;
                                   registry->SetDogName(registry->GetIDFromDog(dog), name);
                                   dog->name = name;
                                 },
                             .customDogAge = DogAge::ADULT,
                             .traitsAllowed = false});
  }
};
COMPONENT(HandTrial)
