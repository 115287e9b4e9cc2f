#include "player/cursor/CursorController.h"

#include "engine/input/Window.h"
#include "engine/scene/Scene.h"
#include "persistence/scenes/SceneTransition.h"
#include "persistence/settings/GameSettings.h"

COMPONENT(CursorController)

void CursorController::SetCursor(CursorType newType, bool force, int priority) {
  using enum CursorType;
  if (const auto transition = GlobalIfAny<SceneTransition>(); transition && transition->isTransitioning)
    return Show(DEFAULT);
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
  Show(newType);
}

/// What is carried takes the pointer's place.
void CursorController::Show(CursorType type) {
  const bool wasHidden = std::exchange(currentCursor, type) == CursorType::GRABBING;
  if (Window* window = Window::Current(); window && wasHidden != (type == CursorType::GRABBING))
    window->ShowPointer(wasHidden);
}

void CursorController::Created() {
  const auto Apply = [this] { SetGamepadSensitivity(GameSettings::controls.gamepadSensitivity); };
  GameSettings::controlsChanged.Listen(this, Apply);
  Apply();
}

void CursorController::SetGamepadSensitivity(float value) {
  gamepadSensitivity = GameSettings::SensitivityMultiplier(value, 0.25f, 2);
}
