#pragma once
#include <gtest/gtest.h>

#include "home/BuiltHome.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

struct OneRoom : testing::Test, BuiltHome {
  RoomBase& room = Room(AddRoom("Parlor", 0, 0));
  const Vector3 floor = FloorOf(0);

  static const RoomCustomizationObject& Entry(const std::string& path) {
    return *Global<InventoryManager>()->GetCustomizationObjectForPath("RoomCustomization/" + path);
  }
  RoomBase::Info Place(const std::string& path, Cell cell, int rotation = 0) {
    return ObjectPlacementManager::PlaceObjectManually(room, Entry(path), cell, rotation, false);
  }
};
