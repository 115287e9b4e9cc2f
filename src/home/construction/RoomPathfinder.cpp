#include "home/construction/RoomPathfinder.h"

#include "home/construction/ConstructionManager.h"

std::vector<uint64_t> RoomPathfinder::RoomBFS(uint64_t startRoomID, uint64_t endRoomID,
                                              const ConstructionManager& home) {
  if (startRoomID == endRoomID) return {};
  std::map<uint64_t, uint64_t> cameFrom{{startRoomID, startRoomID}};
  std::vector<uint64_t> queue{startRoomID};
  for (size_t i = 0; i < queue.size() && !cameFrom.contains(endRoomID); ++i)
    for (const uint64_t next : home.GetAllAttachedRooms(queue[i]))
      if (cameFrom.emplace(next, queue[i]).second) queue.push_back(next);
  if (!cameFrom.contains(endRoomID)) return {};
  std::vector<uint64_t> path{endRoomID};
  while (path.back() != startRoomID) path.push_back(cameFrom.at(path.back()));
  return {path.rbegin(), path.rend()};
}
