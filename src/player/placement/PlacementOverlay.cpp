#include "player/placement/PlacementOverlay.h"

#include "engine/drawing/meshes/MeshRenderer.h"
#include "home/rooms/RoomBase.h"
#include "player/placement/Isolation.h"
#include "player/placement/ObjectPlacementManager.h"

COMPONENT(PlacementOverlay)

bool PlacementOverlay::IsSpecial(const RoomBase& room, Cell cell) const {
  return (debugVisReservations && room.IsTileReservedForPlacement(cell)) ||
         (debugVisDogs && room.GetDogScoreForGridSquare(cell) > 0) ||
         (debugVisIsolation && room.groundIsolationGrid[cell] >= minValidIsolationScore);
}

void PlacementOverlay::Paint(RoomBase& room, const std::vector<Cell>& footprint, bool fits) {
  const GridProperties grid = ObjectPlacementManager::GetGridProperties(room);
  const float aboveFloor = 0.03f;
  object->SetPosition(grid.origin + Vector3{0, GridProperties::depthInFloor + aboveFloor, 0});
  object->SetLocalScale({grid.extent.x, 1, grid.extent.y});

  const auto Channel = [](bool isOn) { return uint8_t(isOn ? 255 : 0); };
  const FloorGrid<int>& floor = room.groundPlacementGrid;
  Picture picture(floor.Size().x, floor.Size().y);
  floor.EachCell([&](Cell cell) {
    picture.At(cell.x, cell.y) = {Channel(!floor.IsFree(cell)), 0, Channel(IsSpecial(room, cell)), 255};
  });
  for (const Cell cell : footprint)
    if (floor.Has(cell)) picture.At(cell.x, cell.y) = {Channel(!fits), 255, 0, 255};

  if (!cells) {
    cells = std::make_shared<Texture>(picture, Texture::Filter::Points);
    object->Get<MeshRenderer>()->Own().Set("cells", cells);
  } else if (cells->Pixels() != picture) {
    cells->Edit() = picture;
  }
}
