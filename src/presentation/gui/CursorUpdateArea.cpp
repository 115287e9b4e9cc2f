#include "presentation/gui/CursorUpdateArea.h"

#include "core/registry/ObjectRegistration.h"
#include "engine/canvas/PointerEvent.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "player/camera/PenFocus.h"

COMPONENT(CursorUpdateArea)

void CursorUpdateArea::Created() {
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  focusRef = camera ? camera->object->Get<PenFocus>() : nullptr;
  cursorRef = GlobalIfAny<CursorController>();
  if (gamepadControlledScrollBox) gamepadControlledScrollBox->deceleration = standardDecelerationRate;
}

void CursorUpdateArea::ReportCursorOverContent() {
  LockScrolling();
  mouseOverContentFrame = object->world.clock.frameNumber;
}

void CursorUpdateArea::LockScrolling() {
  if (!blockCameraScrolling || !focusRef || std::exchange(scrollingLocked, true)) return;
  focusRef->LockScrolling();
}

void CursorUpdateArea::UnlockScrolling() {
  if (std::exchange(scrollingLocked, false) && focusRef) focusRef->UnlockScrolling();
}

void CursorUpdateArea::EachFrame() {
  if (mouseOver) {
    const bool isHeld = updateDifferentlyOnMouseDown && object->world.Get<Input>().IsDown(Key::MouseLeft);
    if (cursorRef) cursorRef->SetCursor(isHeld ? cursorUpdateMouseDown : cursorUpdate, false, customPriority);
  } else if (object->world.clock.frameNumber - mouseOverContentFrame > silentFrames) {
    UnlockScrolling();
  }
}

void CursorUpdateArea::PointerEntered(const PointerEvent&) {
  mouseOver = true;
  LockScrolling();
}

void CursorUpdateArea::PointerLeft(const PointerEvent&) {
  mouseOver = false;
  if (mouseOverContentFrame != object->world.clock.frameNumber) UnlockScrolling();
}

void CursorUpdateArea::Disabled() {
  mouseOver = false;
  UnlockScrolling();
}
