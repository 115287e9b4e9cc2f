#include "player/camera/FacingWallHider.h"

#include "core/space/BoundingBoxComponent.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Scene.h"
#include "home/construction/ConstructionManager.h"
#include "home/pipes/Pipe.h"
#include "home/pipes/PipePiece.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"
#include "player/camera/PenFocus.h"

COMPONENT(FacingWallHider)

void FacingWallHider::CheckAllPenWallVisibility() {
  ShowAll();
  const auto construction = GlobalIfAny<ConstructionManager>();
  const Ref<PenFocus> focus = object->Get<PenFocus>();
  if (!construction || !focus || !focus->HasFocus()) return;
  for (const Ref<Object>& room : construction->GetAllRooms()) Refresh(*room->Get<RoomBase>());
  if (const auto room = construction->GetRoomUIDForPosition(focus->GetFocusPos()))
    HidePipesBefore(*construction->GetRoomForUID(*room));
}

void FacingWallHider::ShowAll() {
  for (const Ref<Renderer>& renderer : disabledRenderers)
    if (renderer) renderer->Enable();
  disabledRenderers.clear();
}

void FacingWallHider::Hide(Ref<Renderer> renderer) {
  if (!renderer || !renderer->IsEnabled()) return;
  renderer->Disable();
  disabledRenderers.push_back(renderer);
}

static bool IsHidden(const WallBase& wall) {
  return !wall.renderers.empty() && !wall.renderers.front()->IsEnabled();
}

/// All pieces of pipes between the hidden walls of the room and the camera, but none at a wall that is to be seen: that
/// would have a hole.
void FacingWallHider::HidePipesBefore(const RoomBase& room) {
  const auto construction = Global<ConstructionManager>();
  const auto IsSeenAt = [&](const PipeEnd& end) {
    const Ref<RoomBase> there = construction->GetRoomForUID(end.roomID);
    const Ref<WallBase> wall = there ? there->GetWallForDirection(end.wall) : nullptr;
    if (!wall || IsHidden(*wall)) return false;
    // Right before the camera a wall is beside the picture, while the pipe still reaches into it.
    static constexpr float near = 6;
    return Dot(wall->centerPoint->Position() - object->Position(), OutwardStep(end.wall).ToVector()) > near;
  };
  // A piece counts with all its size: the camera may be inside of it, and from beside a wall it may reach before that.
  const auto IsInTheWay = [&, box = room.GetBBC()->CurrentBox()](const Ref<WallBase>& wall, const Box& piece) {
    const Vector3 outward = OutwardStep(wall->wallDirection).ToVector(), middle = wall->centerPoint->Position();
    const float outside = Dot(piece.centre - middle, outward);
    return IsHidden(*wall) && outside > 0 &&
           outside - piece.Reach(outward) < Dot(object->Position() - middle, outward) + 1 &&
           box.Meets({piece.centre - outward * outside, piece.half});
  };
  for (const CreatedPipe& pipe : construction->GetAllPipes()) {
    const auto body = pipe.pipeRef ? pipe.pipeRef->Get<Pipe>() : nullptr;
    if (!body || body->createdSegments.empty()) continue;
    for (const Ref<PipePiece>& piece : body->createdSegments) {
      if (piece == body->createdSegments.front() && IsSeenAt(pipe.start)) continue;
      if (piece == body->createdSegments.back() && IsSeenAt(pipe.end)) continue;
      const Box box = piece->Bounds();
      if (std::ranges::none_of(room.allWalls, [&](const Ref<WallBase>& wall) { return IsInTheWay(wall, box); }))
        continue;
      for (const Ref<MeshRenderer>& renderer : piece->object->GetAllBelow<MeshRenderer>()) Hide(renderer);
    }
  }
}

/// A wall is in the way when the camera is on its outer side, or so near to it that it would cut the picture.
void FacingWallHider::Refresh(RoomBase& room) {
  const auto HideIfFacing = [&](WallDirection direction) {
    const Ref<WallBase> wall = room.GetWallForDirection(direction);
    if (!wall || !wall->canFade || !wall->centerPoint) return false;
    const GridCell step = OutwardStep(direction);
    const Vector3 outward{float(step.x), float(step.y), float(step.z)};
    const bool looksFlat = object->Get<Camera>()->isOrthographic;
    const float outside = looksFlat ? -Dot(object->Rotation() * Vector3{0, 0, 1}, outward) - 0.1f
                                    : Dot(object->Position() - wall->centerPoint->Position(), outward) + 1;
    if (outside <= 0) return false;
    for (const Ref<MeshRenderer>& renderer : wall->renderers) Hide(renderer);
    return true;
  };
  const bool front = HideIfFacing(WallDirection::FRONT), back = HideIfFacing(WallDirection::BACK);
  const bool left = HideIfFacing(WallDirection::LEFT), right = HideIfFacing(WallDirection::RIGHT);
  const bool ceiling = HideIfFacing(WallDirection::UP);

  // A piece of the frame goes when all walls that meet in it are gone.
  const std::pair<bool, Ref<MeshRenderer>> pieces[] = {{front && left, room.frameFrontLeft},
                                                       {front && right, room.frameFrontRight},
                                                       {back && left, room.frameBackLeft},
                                                       {back && right, room.frameBackRight},
                                                       {ceiling && front, room.frameFrontTop},
                                                       {ceiling && back, room.frameBackTop},
                                                       {ceiling && left, room.frameLeftTop},
                                                       {ceiling && right, room.frameRightTop},
                                                       {ceiling && front && left, room.frameConnectorFrontLeft},
                                                       {ceiling && front && right, room.frameConnectorFrontRight},
                                                       {ceiling && back && left, room.frameConnectorBackLeft},
                                                       {ceiling && back && right, room.frameConnectorBackRight}};
  for (const auto& [isInTheWay, piece] : pieces)
    if (isInTheWay) Hide(piece);
}
