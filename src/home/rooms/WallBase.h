#pragma once
#include "engine/scene/Object.h"
#include "home/construction/GridCell.h"
#include "home/pipes/ConnectorLabel.h"
#include "home/rooms/WallDirection.h"
#include "presentation/audio/CollisionSound.h"

class Material;
class MeshRenderer;
class RoomBase;

/// One cell away from the room.
constexpr GridCell OutwardStep(WallDirection direction) {
  constexpr GridCell steps[] = {{-1, 0, 0}, {1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, -1}, {0, 0, 1}};
  return steps[int(direction)];
}

/// A place in a wall where a pipe can be connected.
struct WallStateStructure {
  ConnectorLabel label = ConnectorLabel::CENTER;
  Ref<Object> mappedObject;  // the piece of wall that closes it while there is no pipe
  bool isFloor = false;      // it begins at the floor
  bool isTopOfPen = false;
  GridCell gridCellOffset;  // of the cell before it, from the corner of the room
};

/// One of the six sides of a room: what it wears, and where pipes may go through it.
class WallBase : public SoundingSurface {
 public:
  using Renderers = std::vector<Ref<MeshRenderer>>;
  using Look = std::shared_ptr<Material>;

  WallDirection wallDirection = WallDirection::DOWN;
  Ref<Object> centerPoint;
  bool canFade = true;        // the camera may look through it
  bool canBecomeDoor = true;  // it takes pipes
  Vector2 UVOffset, UVScale{3, 3};
  FIELDS_AND(SoundingSurface, wallDirection, centerPoint, canFade, canBecomeDoor, UVOffset, UVScale)

  Ref<RoomBase> attachedRoom;
  Renderers wallRenderers;      // wear the carpet or the wallpaper
  Renderers wallTrimRenderers;  // wear its trim
  Renderers renderers;          // all that there are
  std::vector<WallStateStructure> wallStateStructures;

  /// Whether any camera had a part of it in view in the last frame.
  bool IsVisible() const;
  void ApplyCarpet(const Look& mat, bool tiling, CollisionType cType, bool shadowsEnabled);
  /// Without a trim the strips are hidden.
  void ApplyWallpaper(const Look& mainMat, const Look& trimMat, bool tiling, bool shadowsEnabled);

  // --- connectors

  /// Null when the wall has no such connector.
  const WallStateStructure* GetStructureForLabel(ConnectorLabel label) const;
  /// Whether it is closed, and so free for a pipe.
  bool CanExpand(ConnectorLabel label) const;
  bool CanAnyLabelExpand() const;
  /// Closes or opens it.
  void SetWallState(ConnectorLabel label, bool enabledVal);
  /// Whether a pipe opens here at the floor.
  bool HasAttachedFloorPipe() const;
  WallDirection GetOpposingWallDirection() const { return Opposite(wallDirection); }

 private:
  void Dress(const Look& mat, bool tiling, bool shadowsEnabled);
};
