/*
 * Moves a look-alike of a thing over the floor grid while its place is being chosen. The pointer,
 * turns and scaling change only the cell, rotation and scale kept here, and each of them pushes
 * the footprint back inside the grid. Show then turns these values into a pose and a material, so
 * it has to be called after a change before the change can be seen. The ghost marks no cells
 * itself.
 */
#include "player/placement/PlacementGhost.h"

#include "core/objects/Looks.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/World.h"
#include "home/rooms/RoomBase.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"
#include "player/placement/PlaceableObject.h"

COMPONENT(PlacementGhost)

Ref<PlacementGhost> PlacementGhost::With(Ref<Object> look, RoomBase& room, const RoomCustomizationObject& entry) {
  look->name = "Draggable Object Ghost";
  look->Add<PlaceableObject>();
  const Ref<PlacementGhost> ghost = look->Add<PlacementGhost>();
  // The ghost keeps plain pointers to the room and the entry, so both must outlive it.
  ghost->room = &room;
  ghost->entry = &entry;
  return ghost;
}

Ref<PlacementGhost> PlacementGhost::OfNewThing(RoomBase& room, const RoomCustomizationObject& entry, bool isPlant) {
  const Ref<PlacementGhost> ghost = With(LookOf(room.object->world, entry.blueprintObject), room, entry);
  ghost->isPlant = isPlant;
  const Cell cells = ObjectPlacementManager::GetGridProperties(room).count;
  // Starts around the middle of the room: on a grid of 9 x 6 cells the anchor is {4, 3}, unless
  // the footprint has to be pushed inside.
  ghost->MoveTo({cells.x / 2, cells.y / 2});
  ghost->Show();
  return ghost;
}

Ref<PlacementGhost> PlacementGhost::OfPlacedThing(RoomBase& room, const PlacedObjectInfo& info) {
  const Ref<PlacementGhost> ghost = With(LookOf(*info.objectRef), room, *info.customizationRef);
  // The recorded values are taken over directly, without MoveTo, so the ghost begins exactly on
  // the cell of the thing it stands for.
  ghost->activeGridCell = info.gridPos;
  ghost->rotationValue = info.rotationValue;
  ghost->currentScaleValue = info.scale;
  ghost->Show();
  return ghost;
}

void PlacementGhost::GrabAt(Vector2 point) {
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  if (!camera) return;
  const Vector3 corner =
      camera->WorldToScreen(ObjectPlacementManager::GetCenterPositionForGridCellAndRoom(activeGridCell, *room));
  // How far the pointer is from the middle of the anchor cell, on the screen. FollowPointer takes
  // it off again, so the ghost does not jump to the pointer when it is grabbed.
  grabOffsetPosition = point - Vector2{corner.x, corner.y};
}

void PlacementGhost::FollowPointer(Vector2 point) {
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  if (!camera) return;
  const GridProperties grid = ObjectPlacementManager::GetGridProperties(*room);
  const auto [from, direction] = camera->RayThrough(point - grabOffsetPosition);
  // Where the ray meets the height of the grid: from y = 10 down to 0 with a direction of -0.5 it
  // is 20 along the ray. A level ray divides by zero and a ray that points away gives a negative
  // distance; in both cases the ghost stays where it is.
  const float distance = (grid.origin.y - from.y) / direction.y;
  if (std::isfinite(distance) && distance > 0) MoveTo(grid.GetGridCellForPosition(from + direction * distance));
}

void PlacementGhost::MoveTo(Cell cell) {
  const Cell size = GetGridSizeForFootprintBounds(entry->footprint, rotationValue, currentScaleValue);
  // Depends on the current rotation and scale, so these must be set before the call.
  activeGridCell = ObjectPlacementManager::GetGridProperties(*room).PushedInside(cell, size);
}

void PlacementGhost::Turn(bool toTheRight) {
  if (isPlant) return;
  // 270 is a quarter turn to the left without going below zero: from 0 it leads to 270, from 90 to
  // 360 % 360 = 0.
  rotationValue = (rotationValue + (toTheRight ? 90 : 270)) % 360;
  MoveTo(activeGridCell);
}

bool PlacementGhost::Scale(bool up) {
  const float before = currentScaleValue;
  currentScaleValue = std::clamp(before + (up ? scaleIncrement : -scaleIncrement), scaleValueMin, scaleValueMax);
  // A larger footprint may now stick out beyond a wall, so the same anchor is pushed inside again.
  MoveTo(activeGridCell);
  // False when the scale was already at its limit and nothing changed.
  return currentScaleValue != before;
}

bool PlacementGhost::Fits() const {
  return ObjectPlacementManager::CanObjectBePlacedOnGrid(*room, *entry, activeGridCell, rotationValue,
                                                         currentScaleValue);
}

std::vector<Cell> PlacementGhost::Footprint() const {
  return GetFootprintGridSquares(activeGridCell, *entry, rotationValue, currentScaleValue);
}

Cell PlacementGhost::PlantCell() const {
  const GridProperties grid = ObjectPlacementManager::GetGridProperties(*room, GridKind::Plants);
  // The anchor moves in whole placement cells, so a plant goes to the middle of one, or to the
  // nearest plant cell on the grid.
  return grid.Nearest(GetMiddlePlantGridSquare(activeGridCell));
}

// Gathers the plants and puddles that lie where the thing would stand. The grids hold ids, and the
// room turns these into records.
std::vector<Ref<Object>> PlacementGhost::Covered() const {
  std::vector<Ref<Object>> covered;
  const auto Collect = [&](const auto& grid, const std::vector<Cell>& cells, auto InfoFor) {
    for (const Cell cell : cells) {
      // Cells beyond the grid and empty ones are passed over. A thing that covers several cells
      // turns up once for each of them, so it is added only if it is not in the list yet.
      const RoomBase::Info info = grid.Has(cell) && grid[cell] ? (*room.*InfoFor)(*grid[cell]) : nullptr;
      if (info && std::ranges::count(covered, info->objectRef) == 0) covered.push_back(info->objectRef);
    }
  };
  if (isPlant) {
    // A plant is compared with other plants only, on its own small footprint; furniture also
    // covers puddles, and a somewhat wider area.
    const std::vector<Cell> own = GetFootprintGridSquares(PlantCell(), *entry, 0, 1, GridKind::Plants);
    Collect(room->plantGrid, own, &RoomBase::GetPlantInfoForUID);
  } else {
    Collect(room->plantGrid, GetPlantGridSquaresForPlacementGridSquares(Footprint()), &RoomBase::GetPlantInfoForUID);
    Collect(room->puddleGrid, GetPuddleGridSquaresForPlacementGridSquares(Footprint()), &RoomBase::GetPuddleInfoForUID);
  }
  return covered;
}

void PlacementGhost::Show() {
  const GridKind kind = isPlant ? GridKind::Plants : GridKind::Placement;
  const Vector3 position = ObjectPlacementManager::GetGridProperties(*room, kind)
                               .GetPlacementPositionForGridCell(isPlant ? PlantCell() : activeGridCell, *entry,
                                                                rotationValue, currentScaleValue);
  const Vector3 lift{0, 0.06f, 0};  // above the overlay, and above the copy that was just put down
  object->SetLocalPose(
      {position + lift, Quaternion::FromAngles({0, float(rotationValue), 0}), Vector3{1, 1, 1} * currentScaleValue});
  // Fits asks the placement grid at the anchor cell, for plants too, although a plant is drawn at
  // its plant cell.
  object->Get<PlaceableObject>()->SetState(Fits() ? PlaceableObjectState::VALID_PLACEMENT
                                                  : PlaceableObjectState::INVALID_PLACEMENT);
}
