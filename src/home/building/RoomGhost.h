#pragma once
#include "engine/drawing/meshes/Material.h"
#include "engine/scene/Object.h"
#include "home/construction/GridCell.h"

class ConstructionPlane;
class RoomBase;
struct BuildableObject;

/// The room in the player's hand: a copy that nothing can touch, which snaps from cell to cell.
class RoomGhost : public Component {
 public:
  Ref<ConstructionPlane> plane;
  std::shared_ptr<Material> invalidHighlightMaterial;  // while it does not fit
  FIELDS(plane, invalidHighlightMaterial)

  /// Hidden at first. It wears what `like` wears.
  void CreateRoomGhost(const BuildableObject& type, Ref<RoomBase> like = nullptr);
  void RemoveRoomGhost();
  /// An absolute cell.
  void AttachRoomGhostToCell(GridCell cell);
  void HideRoomGhost();

  /// Where the room would stand; nothing while it is hidden.
  std::optional<Vector3> Position() const { return position; }
  bool CanPlaceRoomGhost() const { return position && fits; }

 private:
  Ref<Object> ghost;
  Vector3 boundingBoxSize;
  GridCell dimensions;
  std::optional<Vector3> position;
  bool fits = false;
};
