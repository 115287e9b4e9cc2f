#pragma once
#include "engine/scene/Object.h"
#include "home/construction/GridCell.h"
#include "home/pipes/ConnectorLabel.h"
#include "home/rooms/WallDirection.h"

/// A place in a room's wall where a pipe can end.
struct PipeEnd {
  uint64_t roomID = 0;
  WallDirection wall = WallDirection::LEFT;
  ConnectorLabel label = ConnectorLabel::CENTER;
  bool operator==(const PipeEnd&) const = default;
};

/// A built pipe and the walls that it joins.
struct CreatedPipe {
  PipeEnd start, end;
  Ref<Object> pipeRef;             // its body, with BuildObjectInfo and Pipe
  std::vector<GridCell> pipePath;  // from the start on
  uint64_t UID = 0;

  bool EndsIn(uint64_t roomID) const { return start.roomID == roomID || end.roomID == roomID; }
};
