#pragma once
#include <memory>
#include <optional>

#include "engine/scene/Object.h"
#include "player/placement/Cell.h"

struct RoomCustomizationObject;

/// One thing that stands on a grid of a room. The room and whoever moves the thing share the record.
struct PlacedObjectInfo {
  Ref<Object> objectRef;
  const RoomCustomizationObject* customizationRef = nullptr;  // what it is
  Cell gridPos;                                               // the lowest corner of its footprint, on its own grid
  int rotationValue = 0;                                      // 0, 90, 180 or 270 degrees
  float scale = 1;
  std::optional<uint64_t> objectID;  // given by the room
  bool isLifted = false;             // the player holds it, and its cells are free
};
