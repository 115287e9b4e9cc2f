/*
 * Shows where a carried object would come down: a line to the first thing below and a ring on the
 * floor of the stage. Show and Hide start a routine that resizes the ring, each stopping the one
 * before; PlaceBelow updates the positions and returns what lies underneath.
 */
#include "player/hand/DropMarker.h"

#include "core/space/RaycastUtil.h"
#include "engine/drawing/flat/Line.h"
#include "home/rooms/RoomBase.h"
#include "presentation/motion/Easing.h"

COMPONENT(DropMarker)

void DropMarker::Created() {
  column->Disable();
  locationCircle->SetLocalScale({});
  locationCircle->Deactivate();
}

void DropMarker::Show(float radius) {
  isShown = true;
  column->Enable();
  resizing.Stop();
  resizing = Run(ResizeRoutine(radius));
}

void DropMarker::Hide() {
  // A second Hide does nothing, so it cannot restart the shrinking.
  if (!std::exchange(isShown, false)) return;
  column->Disable();
  resizing.Stop();
  resizing = Run(ResizeRoutine(0));
}

Ref<Object> DropMarker::PlaceBelow(Vector3 top, Ref<Object> carried) {
  static constexpr float reach = 100;
  static constexpr Vector3 down{0, -1, 0};
  Hit hits[32];
  const size_t count = RaycastUtil::GoodRaycastAllNonAlloc(object->world, top, down, reach, hits);
  const auto below = RaycastUtil::GetClosestHitIgnoringObjects({hits, count}, top, {carried}, true, true);
  const auto floor = RaycastUtil::StageRaycast(object->world, top, down, reach);
  column->points = {top, below ? below->point : top + down * reach};
  // The ring ignores furniture in between, and is raised a little so that it does not coincide
  // with the floor.
  locationCircle->SetPosition((floor ? floor->point : top + down * reach) + Vector3{0, 0.03f, 0});
  // Null stands for bare floor, the room itself or nothing within reach.
  if (!below || below->object->layer == Layers::stageLayer || below->object->Root().Get<RoomBase>()) return nullptr;
  return &below->object->Root();
}

/// It swells a little on its way, whether it comes or goes.
Routine DropMarker::ResizeRoutine(float size) {
  static constexpr float swelling = 0.25f, seconds = 0.1f;
  const Easing::Function ease = size > 0 ? Easing::GetQuadraticOutValue : Easing::GetQuadraticInValue;
  float from = locationCircle->LocalPose().scale.x;
  // Growing from 0 to 1 passes through 1.25; shrinking from 1 also swells to 1.25 before it goes
  // to 0.
  const float stages[] = {(size > 0 ? size : from) + swelling, size};
  locationCircle->Activate();
  for (const float to : stages) {
    for (float t = 0; t < seconds; t += FrameSeconds()) {
      locationCircle->SetLocalScale(Vector3{1, 1, 1} * ease(t, from, from - to, seconds));
      co_await NextFrame();
    }
    from = to;
  }
  // The loop ends without reaching its last value exactly, so the final size is set here.
  locationCircle->SetLocalScale({size, size, size});
  locationCircle->Activate(size > 0);
}
