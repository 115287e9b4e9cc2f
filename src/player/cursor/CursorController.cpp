#include "player/cursor/CursorController.h"

#include "engine/scene/Scene.h"

COMPONENT(CursorController)

void CursorController::SetCursor(CursorType newType, bool force, int priority) {
  using enum CursorType;
  const uint64_t frame = object->world.clock.frameNumber;
  if (newType != DEFAULT) {
    continuousDefaultRequests = 0;
  } else {
    if (std::exchange(lastDefaultRequestFrame, frame) != frame) ++continuousDefaultRequests;
    if (!force && continuousDefaultRequests < requiredContinuousDefaultRequests) return;
  }
  const bool isUnlocked = newType == CLICKABLE && currentCursor == LOCKED_CLICKABLE;
  if (lastRequestFrame == frame && newType != GRABBING2D && currentCursor != DEFAULT && !isUnlocked) {
    const bool isCamera =
        currentCursor == CAMERA_DRAG || currentCursor == CAMERA_ROTATE || currentCursor == CAMERA_DRAG_LOCKED;
    if (isCamera || priority <= lastPriority) return;
  }
  lastPriority = priority;
  lastRequestFrame = frame;
  currentCursor = newType;
}
