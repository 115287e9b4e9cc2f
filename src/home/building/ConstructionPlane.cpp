#include "home/building/ConstructionPlane.h"

#include "engine/drawing/meshes/MeshRenderer.h"
#include "home/construction/ConstructionManager.h"

COMPONENT(ConstructionPlane)

void ConstructionPlane::Paint(const char* property, auto isMarked) {
  Picture picture(ConstructionGrid::width, ConstructionGrid::height, {255, 255, 255, 255});
  for (int x = 0; x < picture.width; ++x)
    for (int y = 0; y < picture.height; ++y)
      if (isMarked(GridCell{x, y})) picture.At(x, y) = {0, 0, 0, 255};
  object->Get<MeshRenderer>()->Own().Set(property, std::make_shared<Texture>(picture, Texture::Filter::Points));
}

void ConstructionPlane::Created() {
  object->SetLocalScale(Vector3{ConstructionGrid::width, ConstructionGrid::height, 1} * ConstructionGrid::gridCellSize);
  Global<ConstructionManager>()->layoutChanged.Listen(this, [this] { ShowRooms(); });
  ShowRooms();
  Highlight(std::nullopt);
}

void ConstructionPlane::ShowRooms() {
  const ConstructionGrid& grid = Global<ConstructionManager>()->Grid();
  Paint("_MarkedGridCells", [&](GridCell cell) { return grid.RoomAt(cell).has_value(); });
}

void ConstructionPlane::Highlight(std::optional<RoomFootprint> footprint, bool isValid) {
  const auto IsUnder = [&](GridCell cell) {
    if (!footprint) return false;
    const GridCell at = cell - footprint->corner;
    return at.x >= 0 && at.y >= 0 && at.x < footprint->dimensions.x && at.y < footprint->dimensions.y;
  };
  Paint("_HighlightedGridCellsValid", [&](GridCell cell) { return isValid && IsUnder(cell); });
  Paint("_HighlightedGridCellsInvalid", [&](GridCell cell) { return !isValid && IsUnder(cell); });
}
