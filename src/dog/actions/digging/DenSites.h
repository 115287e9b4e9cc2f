#pragma once
#include "player/placement/Cell.h"

class RoomBase;

/// Where in a room dogs like to have a den: in a back corner, or at least with its back to a wall, and never before a
/// pipe.
class DenSites {
 public:
  /// `footprint` is that of the den when it is not turned.
  DenSites(RoomBase& room, Cell footprint);

  /// In degrees: so that its mouth looks into the room.
  int GetRotationValueForPosition(Cell site) const;
  /// In the draw among all sites; 0 where no den can be.
  float GetWeight(Cell site) const;

 private:
  bool CanObjectFit(Cell site, Cell size) const;

  RoomBase& room;
  Cell footprint, floor;
};
