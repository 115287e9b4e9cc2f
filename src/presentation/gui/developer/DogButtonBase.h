#pragma once
#include "engine/scene/Template.h"
#include "player/cursor/CursorController.h"

class GUIManagerPens;
class InchwormBounce;

/// A button with a collider, in the world or before the UI camera: its parent grows under the pointer. With a bounce on
/// its object, it acts when that starts, which may be at the press or whenever else.
class DogButtonBase : public Component {
 public:
  using CursorType = CursorController::CursorType;

  bool hideForDemo = false;
  bool disableForDemo = false;
  bool disableOnClick = false;           // it can be pressed once
  bool useGlobalGUIActiveStatus = true;  // follow the locks of the screen
  bool cursorUpdateLate = false;         // ask for the cursor once more after the frame
  float overScaleAddition = 0.1f;        // how much it grows
  Vector3 overPositionUpdate;            // and how far it moves
  CursorType overCursor = CursorType::CLICKABLE, lockedCursor = CursorType::LOCKED_CLICKABLE;
  Event onPointerEnterEvents, onPointerExitEvents;
  Event onPointerOverEvents;  // each frame
  std::string mouseDownSound = "button_down";
  FIELDS(hideForDemo, disableForDemo, disableOnClick, useGlobalGUIActiveStatus, cursorUpdateLate, overScaleAddition,
         overPositionUpdate, overCursor, lockedCursor, onPointerEnterEvents, onPointerExitEvents, onPointerOverEvents,
         mouseDownSound)

  virtual void UpdateBehavior();
  virtual void OnMouseEnterBehavior();
  virtual void OnMouseOverBehavior();
  virtual void OnMouseExitBehavior();
  virtual void OnStart() {}
  virtual void ButtonBehavior();

  bool IsInteractable() const;
  /// Freezes it at its size at rest, until it is unlocked.
  void LockScale();
  void UnlockScale();
  /// It ignores the pointer altogether.
  void HardDisable();
  void ClearHardDisable() { completeDisable = false; }
  void ClearScale();
  void UpdateDefaultScale(Vector3 newScale) { defaultScale = newScale; }
  void SetReferences();
  void SetCursorToClickable();
  void OnMouseDownBehavior();
  CALLS(LockScale, UnlockScale, HardDisable, ClearHardDisable)

  void Begin() override;
  void EachFrame() override { UpdateBehavior(); }
  void AfterFrame() override;
  void Disabled() override { mouseOver = false; }
  void PointerEntered(const PointerEvent& event) override;
  void PointerOver(const PointerEvent& event) override;
  void PointerLeft(const PointerEvent& event) override;
  void PointerPressed(const PointerEvent& event) override;
  void PointerReleased(const PointerEvent& event) override;

 protected:
  Ref<GUIManagerPens> UIManagerRef;
  Ref<CursorController> cursorRef;

 private:
  void EndHover();

  CursorType neededCursorType = CursorType::DEFAULT;
  Vector3 defaultScale{1, 1, 1}, defaultPosition;  // of the parent
  bool mouseOver = false, isLarge = false, scaleLocked = false, globalGUIStatus = true;
  bool completeDisable = false, disabledFromInteraction = false;
  Ref<InchwormBounce> bounce;
};

/// A button that calls whoever set a callback, and what its data names.
class CoreButton : public DogButtonBase {
 public:
  using OnClickDelegate = Callback;

  bool startActive = true;  // otherwise it is locked at first
  Event onClickEvents;
  FIELDS_AND(DogButtonBase, startActive, onClickEvents)

  void SetCallback(OnClickDelegate callback) { onClickCallback = std::move(callback); }

  void OnStart() override;
  void ButtonBehavior() override;

 private:
  OnClickDelegate onClickCallback;
};
