/*
 * Gives the tests a running home in a world of its own, and short ways to fill it with blocks,
 * rooms, dogs and items. The constructor makes the services from one template and keeps references
 * to those that the helpers use. Nothing moves until a test calls Frame, so timers, physics and
 * removals advance by counted steps.
 */
#pragma once
#include <gmock/gmock.h>

#include "TestData.h"
#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/RaycastUtil.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/navigation/NavigationShape.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "persistence/scenes/SceneTransition.h"
#include "player/hand/ObjectGrabber.h"
#include "player/inventory/InventoryManager.h"

/// A home with all the real services, no screens, nothing loaded and, as far as a test builds them, rooms.
struct SmallHome : testing::Test {
  SmallHome() {
    // The roots are shared by the whole process. They are reset before the insert, or every test
    // would add the test folder once more. The shipped data stays at the back.
    Resources::roots = shippedData;
    Resources::roots.insert(Resources::roots.begin(), testData);
    Log::isPrinted = false;
    Log::Clear();
    // Must come before the lookups below, which find what this template registers.
    world.Make(Template("tests/HomeServices"), Vector3{});
    registry = ObjectRegistration::registryRef;
    transition = Global<SceneTransition>();
    inventory = Global<InventoryManager>();
    dogs = Global<DogRegistration>();
    construction = Global<ConstructionManager>();
    // Messages from the setup are dropped, so that a test that searches the log finds its own.
    Log::Clear();
  }
  ~SmallHome() override { Log::isPrinted = true; }

  // Puts a service on a new object that is named after its type, and registers that object under
  // the slot.
  template <class T>
  Ref<T> AddService(GlobalObject slot) {
    const Ref<T> service = world.Make(std::string(TypeName<T>()))->template Add<T>();
    registry->RegisterGlobalObject(service->object, slot);
    return service;
  }

  /// A wooden box that stands still.
  Ref<Object> AddBlock(Vector3 centre, Vector3 half, int layer = Layers::stageLayer, Ref<Object> parent = {}) {
    const Ref<Object> block = world.Make("Block", parent);
    block->layer = layer;
    block->SetPosition(centre);
    block->Add<BoxCollider>()->SetShape({{}, half});
    return block;
  }

  /// Floor, ceiling and walls around an empty space.
  Ref<Object> AddRoom(uint64_t uid, const Box& inside) {
    const Ref<Object> room = world.Make("Room");
    room->SetPosition(inside.centre);
    for (int axis = 0; axis < 3; ++axis)
      for (int side : {-1, 1}) {
        const auto On = [&](float value) {
          return Vector3{axis == 0 ? value : 0, axis == 1 ? value : 0, axis == 2 ? value : 0};
        };
        // Each slab is one unit thick and its inner face lies on the edge of the space. With an
        // inner half of {2, 1, 3}, the wall at +x is 2.5 away from the centre.
        const Vector3 away = On(float(side)) * (inside.half + Vector3{0.5f, 0.5f, 0.5f});
        // Along its own axis the half is 0.5; along the others it reaches one unit past the space,
        // so that the corners are closed. For {2, 1, 3} the wall at +x gets {0.5, 2, 4}.
        const Vector3 half = inside.half + Vector3{1, 1, 1} - On(1) * (inside.half + Vector3{0.5f, 0.5f, 0.5f});
        const auto ground = AddBlock(inside.centre + away, half, Layers::stageLayer, room)->Add<NavigationShape>();
        ground->box = {{}, half};
        // True for the lower slab of the y axis alone, the floor.
        ground->isWalkable = axis == 1 && side < 0;
      }
    room->Add<BuildObjectInfo>()->UID = uid;
    room->Add<RoomBase>();
    const auto box = room->Add<BoundingBoxComponent>();
    box->containmentOffset = {-0.8f, -0.8f, -0.8f};  // without the walls, but for what sinks in a little
    construction->AddRoom(room);
    return room;
  }

  /// Two jointed bodies that pass for one of the player's dogs.
  Ref<Object> AddDog(uint64_t id, Vector3 position, const char* name = "Rex") {
    const Ref<Object> dog = world.Make(name);
    dog->tag = Tags::DOG;
    const auto legs = dog->Add<LegController>();
    for (const float side : {-1.f, 1.f}) {
      // The parts are built around the origin, with a gap of 0.2 between them, and go along when
      // the dog is moved to its place below. The front is at -x.
      const Ref<Object> part = AddBlock({side, 0, 0}, {0.9f, 0.5f, 0.5f}, Layers::defaultLayer, dog);
      part->Add<Body>();
      (side < 0 ? legs->bodyFront : legs->bodyBack) = part;
    }
    const auto joint = legs->bodyFront->Add<Joint>();
    joint->settings = JointSettings::Fixed(legs->bodyBack->Get<Body>());
    dog->SetPosition(position);
    dog->Add<MouthController>();
    dog->Add<BoundingBoxComponent>();
    dog->Add<ObjectID>()->SetUID(id);
    dogs->roster.AddOwnedDog({.dogID = id, .inWorld = true});
    const auto registration = dog->Add<::RegisterTaggedObject>();
    registration->objectType = TagsEnum::DOG;
    // Comes after the ID, the roster entry and the type, which are in place by then.
    registration->ManualRegister(true);
    return dog;
  }

  // The path must name an item that the inventory knows, since the result is used unchecked.
  Ref<Object> Spawn(const char* item, Vector3 position) {
    const InventoryItem* found = inventory->GetItemForPath(item);
    const Ref<Object> obj = world.Make(found->itemBlueprint, position);
    registry->AssignID(obj, found, false);
    return obj;
  }
  int Held(const char* item) { return inventory->playerInventory.GetNumberOfItemHeld(inventory->GetItemForPath(item)); }
  void Frame() { world.Tick(1 / 60.f); }

  // Declared before the references, so it is destroyed after them.
  World world;
  Ref<ObjectRegistration> registry;
  Ref<SceneTransition> transition;
  Ref<InventoryManager> inventory;
  Ref<DogRegistration> dogs;
  Ref<ConstructionManager> construction;
};

static constexpr const char* ball = "Items/Toys/Ball";
static constexpr const char* apple = "Items/Food/Apple";
