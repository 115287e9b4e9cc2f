#pragma once
#include <cstdint>
#include <optional>
#include <vector>

class ConstructionManager;

/// Finds the rooms through which a dog gets from one room to another.
struct RoomPathfinder {
  /// The way with the fewest pipes, both ends included; empty when there is none or the rooms are the same.
  static std::vector<uint64_t> RoomBFS(uint64_t startRoomID, uint64_t endRoomID, const ConstructionManager& home);
  static bool DoesRoomPathExist(uint64_t startRoomID, uint64_t endRoomID, const ConstructionManager& home) {
    return !RoomBFS(startRoomID, endRoomID, home).empty();
  }
  /// The number of rooms on that way; -1 when one end is missing.
  static float EstimatePathDistance(std::optional<uint64_t> startRoomID, std::optional<uint64_t> endRoomID,
                                    const ConstructionManager& home) {
    return startRoomID && endRoomID ? float(RoomBFS(*startRoomID, *endRoomID, home).size()) : -1;
  }
};
