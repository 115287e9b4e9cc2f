#pragma once
#include "engine/canvas/ScrollArea.h"
#include "player/cursor/CursorController.h"

class PenFocus;

/// Gives a panel its cursor, and keeps the home's camera still while the wheel is meant for the panel. What lies on the
/// panel reports each frame that the pointer is over it.
class CursorUpdateArea : public Component {
 public:
  CursorController::CursorType cursorUpdate = CursorController::CursorType::DEFAULT;
  bool updateDifferentlyOnMouseDown = false;
  CursorController::CursorType cursorUpdateMouseDown = CursorController::CursorType::DEFAULT;
  int customPriority = 0;
  bool blockCameraScrolling = false;
  Ref<ScrollArea> gamepadControlledScrollBox;
  float standardDecelerationRate = 0.01f;
  FIELDS(cursorUpdate, updateDifferentlyOnMouseDown, cursorUpdateMouseDown, customPriority, blockCameraScrolling,
         gamepadControlledScrollBox, standardDecelerationRate)

  void ReportCursorOverContent();
  void LockScrolling();
  void UnlockScrolling();
  CALLS(ReportCursorOverContent)

  void Created() override;
  void EachFrame() override;
  void Disabled() override;
  void PointerEntered(const PointerEvent& event) override;
  void PointerLeft(const PointerEvent& event) override;

 private:
  static constexpr uint64_t silentFrames = 9;  // after which the content counts as left

  bool scrollingLocked = false, mouseOver = false;
  uint64_t mouseOverContentFrame = 0;
  Ref<PenFocus> focusRef;
  Ref<CursorController> cursorRef;
};
