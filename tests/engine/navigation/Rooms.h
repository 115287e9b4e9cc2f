#pragma once
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationShape.h"
#include "engine/scene/Scene.h"

// Rooms of a home as navigation sees them: 24 m wide, 16 m deep and 10 m high, with furniture.

inline Ref<Object> AddBlock(World& world, Vector3 centre, Vector3 half, bool isWalkable = true,
                            Ref<Object> parent = nullptr) {
  const Ref<Object> block = world.Make("Block", parent);
  block->SetPosition(centre);
  const Ref<NavigationShape> shape = block->Add<NavigationShape>();
  shape->box = {{}, half};
  shape->isWalkable = isWalkable;
  return block;
}

/// `position` is the middle of the floor's surface.
inline Ref<Object> AddRoom(World& world, Vector3 position) {
  const Ref<Object> room = world.Make("Room");
  room->SetPosition(position);
  AddBlock(world, position + Vector3{0, -0.5f, 0}, {12, 0.5f, 8}, true, room);
  AddBlock(world, position + Vector3{0, 10.5f, 0}, {12, 0.5f, 8}, false, room);
  AddBlock(world, position + Vector3{-12.5f, 5, 0}, {0.5f, 6, 9}, false, room);
  AddBlock(world, position + Vector3{12.5f, 5, 0}, {0.5f, 6, 9}, false, room);
  AddBlock(world, position + Vector3{0, 5, 8.5f}, {12, 6, 0.5f}, false, room);
  AddBlock(world, position + Vector3{0, 5, -8.5f}, {12, 6, 0.5f}, false, room);
  return room;
}

inline void AddFurniture(World& world, Vector3 room, int count, Random& chance) {
  for (int i = 0; i < count; ++i) {
    const Vector3 half{chance.Between(0.3f, 1.5f), chance.Between(0.3f, 2), chance.Between(0.3f, 1.5f)};
    const Vector3 place{chance.Between(-9, 9), half.y, chance.Between(-6, 6)};
    AddBlock(world, room + place, half)->SetRotation(Quaternion::FromAngles({0, chance.Between(0, 360), 0}));
  }
}

/// Ten furnished rooms in two rows, pipes between neighbours, and a den's interior far away.
struct Home {
  World world;
  Navigation& navigation = world.Get<Navigation>();
  std::vector<Vector3> rooms;
  Vector3 den{8850, 8850, 9850};

  explicit Home(int furniture = 12) {
    Random chance(7);
    for (int i = 0; i < 10; ++i) {
      rooms.push_back({float(i % 5) * 42, float(i / 5) * 31.5f, 0});
      AddRoom(world, rooms[i]);
      AddFurniture(world, rooms[i], furniture, chance);
    }
    AddRoom(world, den);
    for (int i = 0; i < 10; ++i) {
      if (i % 5 < 4) navigation.AddLink({rooms[i] + Vector3{11, 0, 5}, rooms[i + 1] + Vector3{-11, 0, 5}});
      if (i < 5) navigation.AddLink({rooms[i] + Vector3{0, 0, 7}, rooms[i + 5] + Vector3{0, 0, 7}});
    }
    navigation.AddLink({rooms[7] + Vector3{4, 0, 4}, den});
  }
};
