/*
 * Settles which of the looks requested in a frame reaches the window. EachFrame itself asks for
 * DEFAULT, so another look lasts only while somebody keeps asking for it. SetCursor weighs a
 * request against the last granted one, and Show passes on a real change.
 */
#include "player/cursor/CursorController.h"

#include "engine/drawing/gl/Texture.h"
#include "engine/input/Window.h"
#include "engine/scene/Scene.h"
#include "persistence/scenes/SceneTransition.h"
#include "persistence/settings/GameSettings.h"

COMPONENT(CursorController)

void CursorController::SetCursor(CursorType newType, bool force, int priority) {
  using enum CursorType;
  // A scene transition overrules every request and leaves the bookkeeping below untouched.
  if (const auto transition = GlobalIfAny<SceneTransition>(); transition && transition->isTransitioning)
    return Show(DEFAULT);
  const uint64_t frame = object->world.clock.frameNumber;
  if (newType != DEFAULT) {
    continuousDefaultRequests = 0;
  } else {
    // Several default requests in one frame count once. After another look in frame 9, frame 10
    // brings the count to 1 and is refused, frame 11 brings it to 2 and is granted.
    if (std::exchange(lastDefaultRequestFrame, frame) != frame) ++continuousDefaultRequests;
    if (!force && continuousDefaultRequests < requiredContinuousDefaultRequests) return;
  }
  const bool isUnlocked = newType == CLICKABLE && currentCursor == LOCKED_CLICKABLE;
  // Once a look other than DEFAULT stands from this frame, a newcomer needs a higher priority:
  // after a 1, another 1 fails and a 2 succeeds. A camera look does not yield even to that.
  // GRABBING2D, and CLICKABLE over LOCKED_CLICKABLE, skip the contest.
  if (lastRequestFrame == frame && newType != GRABBING2D && currentCursor != DEFAULT && !isUnlocked) {
    const bool isCamera =
        currentCursor == CAMERA_DRAG || currentCursor == CAMERA_ROTATE || currentCursor == CAMERA_DRAG_LOCKED;
    if (isCamera || priority <= lastPriority) return;
  }
  lastPriority = priority;
  lastRequestFrame = frame;
  Show(newType);
}

/// None where the system's arrow serves.
static const char* SpriteFor(CursorController::CursorType type) {
  using enum CursorController::CursorType;
  switch (type) {
    case DEFAULT:
    case GRABBING: return nullptr;
    case GRABBABLE: return "Cursors/Hand";
    case GRABBING2D: return "Cursors/Fist";
    case CLICKABLE:
    case CLICKING: return "Cursors/Finger";
    case LOCKED_CLICKABLE:
    case CAMERA_DRAG_LOCKED: return "Cursors/Locked";
    case PETTABLE:
    case PETTING:
    case SEEKING_PETTABLE: return "Cursors/Pet";
    case CAMERA_DRAG: return "Cursors/Move";
    case CAMERA_ROTATE: return "Cursors/Turn";
    case TEXT_INPUT: return "Cursors/Text";
    case BLOWDRY: return "Cursors/Wind";
  }
  return nullptr;
}

void CursorController::Show(CursorType type) {
  Window* window = Window::Current();
  // The type is recorded before the window is tested, so GetCurrentCursor also answers without a
  // window.
  if (std::exchange(currentCursor, type) == type || !window) return;
  window->ShowPointer(type != CursorType::GRABBING);  // what is carried takes the pointer's place
  const char* sprite = SpriteFor(type);
  window->SetPointerPicture(sprite ? &Texture::Load(sprite)->Pixels() : nullptr);
}

void CursorController::Created() {
  const auto Apply = [this] { SetGamepadSensitivity(GameSettings::controls.gamepadSensitivity); };
  GameSettings::controlsChanged.Listen(this, Apply);
  Apply();
}

void CursorController::SetGamepadSensitivity(float value) {
  gamepadSensitivity = GameSettings::SensitivityMultiplier(value, 0.25f, 2);
}
