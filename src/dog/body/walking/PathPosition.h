#pragma once
#include <cstdint>
#include <optional>

#include "engine/base/Geometry.h"

/// A corner of a path that a dog walks. With a den's id it is the point from which the dog goes in or out.
struct PathPosition {
  Vector3 position;
  std::optional<uint64_t> denUID;
  bool exteriorNode = true;        // on the home's side of the den's entrance
  bool isInPipe = false;           // which takes the dog on from there
  bool isBehindFurniture = false;  // so is the whole path then; furniture gives way there
  FIELDS(position, denUID, exteriorNode, isInPipe, isBehindFurniture)
  bool operator==(const PathPosition&) const = default;
};
