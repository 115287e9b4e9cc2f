#pragma once
#include <memory>

#include "engine/scene/Object.h"
#include "player/placement/Cell.h"

class RoomBase;
class Texture;

/// The grid that is drawn on the floor of the room being decorated. Its material gets one pixel a cell: red where
/// something stands, green under what the player holds, both where that does not fit, blue where a dog means to dig.
class PlacementOverlay : public Component {
 public:
  /// Lies down on the room's floor and shows it as it is now.
  void Paint(RoomBase& room, const std::vector<Cell>& footprint, bool fits);

 private:
  // For developers: shown as if they were reserved.
  bool debugVisDogs = false, debugVisIsolation = false, debugVisReservations = true;
  FIELDS(debugVisDogs, debugVisIsolation, debugVisReservations)

  bool IsSpecial(const RoomBase& room, Cell cell) const;

  std::shared_ptr<Texture> cells;
};
