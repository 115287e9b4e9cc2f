/*
 * Gives a floor cell a rotation and a weight as the site of a den. The rotation comes first,
 * because it decides which way round the footprint has to fit; the walls nearby and their pipes
 * then set the weight.
 */
#include "dog/actions/digging/DenSites.h"

#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"
#include "player/placement/ObjectPlacementManager.h"

DenSites::DenSites(RoomBase& room, Cell footprint) : room(room), footprint(footprint) {
  // The grids have to be set up before the floor size is read from them.
  ObjectPlacementManager::InitializeGrids(room);
  floor = room.groundPlacementGrid.Size();
}

int DenSites::GetRotationValueForPosition(Cell site) const {
  static constexpr int middleBand = 10, minDogRoutingSpace = 3;  // cells
  const int lastX = floor.x - footprint.x;
  if (site.y == floor.y - footprint.y) return 0;
  if (site.x == 0) return 270;
  if (site.x == lastX) return 90;
  // With a floor 40 wide and a footprint 6 wide, lastX is 34: below 12 the den turns 270, above 22
  // it turns 90, and between them the row decides.
  if (site.x < (lastX - middleBand) / 2) return 270;
  if (site.x > (lastX + middleBand) / 2) return 90;
  return site.y < minDogRoutingSpace ? 180 : 0;
}

bool DenSites::CanObjectFit(Cell site, Cell size) const {
  for (int x = site.x; x < site.x + size.x; ++x)
    for (int y = site.y; y < site.y + size.y; ++y)
      if (!room.IsGroundPlacementCellFree({x, y}) || !room.CanReserveTileForPlacement({x, y})) return false;
  return true;
}

float DenSites::GetWeight(Cell site) const {
  static constexpr float cornerScore = 10, backWallScore = 5, leftRightWallScore = 1, noWallScore = 0.01f;
  const Cell size =
      IsHorizontalRotation(GetRotationValueForPosition(site)) ? footprint : Cell{footprint.y, footprint.x};
  if (!CanObjectFit(site, size)) return 0;
  const auto HasPipe = [&](WallDirection wall) { return room.GetWallForDirection(wall)->HasAttachedFloorPipe(); };
  const bool isAtSide = site.x == 0 || site.x == floor.x - size.x;
  if (site.y == floor.y - size.y) return isAtSide ? cornerScore : HasPipe(WallDirection::BACK) ? 0 : backWallScore;
  // On a floor 40 wide with a size of 6, cells 7 to 27 touch neither side wall. Past this line, x
  // > size.x therefore means the right side.
  if (site.x > size.x && site.x < floor.x - 2 * size.x) return noWallScore;
  if (site.y > 0 && HasPipe(site.x > size.x ? WallDirection::RIGHT : WallDirection::LEFT)) return 0;
  return isAtSide ? leftRightWallScore : noWallScore;
}
