/*
 * Makes a copy of a room that is only a picture, moves it from cell to cell and checks against the
 * grid whether it would fit. CreateRoomGhost leaves it hidden, AttachRoomGhostToCell shows it and
 * HideRoomGhost hides it again. `position` serves both as the answer to callers and as the sign
 * that the ghost is showing.
 */
#include "home/building/RoomGhost.h"

#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "engine/navigation/NavigationShape.h"
#include "home/building/ConstructionObject.h"
#include "home/building/ConstructionPlane.h"
#include "home/construction/BuildableObject.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"

COMPONENT(RoomGhost)

void RoomGhost::CreateRoomGhost(const BuildableObject& type, Ref<RoomBase> like) {
  RemoveRoomGhost();
  ghost = object->world.Make(type.blueprintObject, Vector3{}, object);
  ghost->name = "Room Ghost";
  const Ref<RoomBase> room = ghost->Get<RoomBase>();
  room->associatedBuildableObject = &type;
  // Sizes, carpet and wallpaper are all reached through the RoomBase, so this happens before that
  // component is removed.
  boundingBoxSize = room->GetBBC()->GetBoxSize();
  dimensions = room->GetFootprint().dimensions;
  if (like) {
    room->ApplyCarpet(like->GetCurrentCarpet());
    room->ApplyWallpaper(like->GetCurrentWallpaper());
  }
  room->Remove();
  ghost->Deactivate();
  ObjectUtil::RemoveAllComponents<Collider>(ghost);
  ObjectUtil::RemoveAllComponents<NavigationShape>(ghost);
}

void RoomGhost::RemoveRoomGhost() {
  if (!ghost) return;
  // Clears the position too. Otherwise a new ghost sent to the same place would be taken for one
  // already there and stay hidden.
  HideRoomGhost();
  ghost->Remove();
}

void RoomGhost::AttachRoomGhostToCell(GridCell cell) {
  static constexpr Vector3 beforeAllRooms{0, 0, -24};
  const Vector3 wanted = ConstructionGrid::GetRoomPosForCoords(cell, dimensions);
  // While the place is the same, the fit is not tested again.
  if (!ghost || position == wanted) return;
  position = wanted;
  // Reckoned from the true place, without the shift that only brings the picture forward.
  const RoomFootprint footprint{ConstructionGrid::GetStartingCoordsForRoom(wanted, boundingBoxSize), dimensions};
  fits = Global<ConstructionManager>()->Grid().CanPlaceRoom(footprint);
  ghost->SetPosition(wanted + beforeAllRooms);
  ghost->Activate();
  ghost->Get<ConstructionObject>()->SetMaterials(fits ? nullptr : invalidHighlightMaterial);
  plane->Highlight(footprint, fits);
}

void RoomGhost::HideRoomGhost() {
  // Empties the position and tells whether there was one, so a second call, or one without a
  // ghost, does nothing.
  if (!std::exchange(position, std::nullopt)) return;
  ghost->Deactivate();
  plane->Highlight(std::nullopt);
}
