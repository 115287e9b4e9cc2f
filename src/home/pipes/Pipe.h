#pragma once
#include "engine/scene/Object.h"
#include "home/pipes/ConnectorLabel.h"
#include "home/rooms/WallDirection.h"

/// A pipe in the world. Things enter and leave it at its first and its last segment.
class Pipe : public Component {
 public:
  // So far somebody else tells where its ends are.
  Vector3 firstSegment, lastSegment;    // their middles
  Vector3 firstEntrance, lastEntrance;  // just outside the mouths
  FIELDS(firstSegment, lastSegment, firstEntrance, lastEntrance)

  Vector3 GetFirstSegmentCenter() const { return firstSegment; }
  Vector3 GetLastSegmentCenter() const { return lastSegment; }
  Vector3 GetFirstSegmentEntranceCenter() const { return firstEntrance; }
  Vector3 GetLastSegmentEntranceCenter() const { return lastEntrance; }
};

/// A built pipe and the walls that it joins.
struct CreatedPipe {
  WallDirection startingWall = WallDirection::LEFT, endingWall = WallDirection::LEFT;
  ConnectorLabel startingLabel = ConnectorLabel::CENTER, endingLabel = ConnectorLabel::CENTER;
  Ref<Object> pipeRef;  // with BuildObjectInfo and Pipe
};
