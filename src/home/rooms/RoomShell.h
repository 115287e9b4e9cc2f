#pragma once
#include "engine/drawing/meshes/Material.h"
#include "engine/scene/Object.h"
#include "home/rooms/WallBase.h"

struct MeshData;

/// The carpenter of a room. From its size and its connectors he makes the six walls, with a plug for each connector,
/// and the frame around them, and hands them to the RoomBase, which must come after him in the template.
///
/// Nothing solid sticks out of the size: a little more would take up another row of cells.
class RoomShell : public Component {
 public:
  static constexpr float thickness = 0.95f;

  struct Connector {
    WallDirection wall = WallDirection::LEFT;
    ConnectorLabel label = ConnectorLabel::CENTER;
    GridCell gridCellOffset;
    FIELDS(wall, label, gridCellOffset)
  };
  Vector3 half;
  std::vector<Connector> connectors;  // those of one wall from left to right
  std::shared_ptr<Material> boards, beams, knobs;
  FIELDS(half, connectors, boards, beams, knobs)

  void Created() override;

 private:
  /// The box of a wall, and that of the hole which a connector makes in it, as seen from the room's middle.
  Box SlabOf(WallDirection direction) const;
  Box HoleOf(const Connector& connector) const;

  Ref<WallBase> MakeWall(WallDirection direction);
  Ref<Object> MakePanel(const std::string& name, WallBase& wall, const std::vector<Box>& solids,
                        const std::vector<Box>& boxes);
  void MakeFrame(RoomBase& room);
  Ref<MeshRenderer> Show(Ref<Object> on, MeshData mesh, const std::shared_ptr<Material>& material);
};
