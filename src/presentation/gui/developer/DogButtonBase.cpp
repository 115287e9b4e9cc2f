#include "presentation/gui/developer/DogButtonBase.h"

#include "core/cheats/CheatEngine.h"
#include "core/registry/ObjectRegistration.h"
#include "engine/canvas/Pointer.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/motion/InchwormBounce.h"

COMPONENT(DogButtonBase)
COMPONENT(CoreButton)

void DogButtonBase::SetReferences() {
  UIManagerRef = GlobalIfAny<GUIManagerPens>();
  cursorRef = GlobalIfAny<CursorController>();
}

void DogButtonBase::Begin() {
  object->world.Get<Pointer>();  // so that somebody tells it of the pointer
  if (hideForDemo) object->Deactivate();
  if (const Ref<Object> parent = object->Parent()) {
    defaultScale = parent->LocalPose().scale;
    defaultPosition = parent->LocalPose().position;
  }
  SetReferences();
  bounce = object->Get<InchwormBounce>();
  if (bounce) {
    bounce->RegisterBounceStartEvent(IfHere(this, [this] {
      OnMouseDownBehavior();
      LockScale();
    }));
    bounce->RegisterBounceEndEvent(IfHere(this, [this] { UnlockScale(); }));
  }
  OnStart();
}

bool DogButtonBase::IsInteractable() const {
  const bool isDemo = CheatEngine::cheatRef && CheatEngine::cheatRef->demoMode;
  return !(disableForDemo && isDemo) && !disabledFromInteraction && !scaleLocked && globalGUIStatus && !completeDisable;
}

void DogButtonBase::UpdateBehavior() {
  if (UIManagerRef && useGlobalGUIActiveStatus) {
    globalGUIStatus = UIManagerRef->GUIInteractiveStatus;
    if (isLarge && !globalGUIStatus) ClearScale();
  }
  if (mouseOver && IsInteractable()) onPointerOverEvents();
}

void DogButtonBase::AfterFrame() {
  if (!cursorUpdateLate || neededCursorType == CursorType::DEFAULT) return;
  const CursorType needed = std::exchange(neededCursorType, CursorType::DEFAULT);
  if (cursorRef) cursorRef->SetCursor(needed);
}

// --- the pointer

void DogButtonBase::PointerEntered(const PointerEvent&) {
  if (!completeDisable) OnMouseEnterBehavior();
}

void DogButtonBase::PointerOver(const PointerEvent&) {
  if (completeDisable) return;
  SetCursorToClickable();
  if (!isLarge && IsInteractable()) OnMouseOverBehavior();
}

void DogButtonBase::PointerLeft(const PointerEvent&) {
  EndHover();
}

void DogButtonBase::PointerPressed(const PointerEvent& event) {
  if (event.button == PointerButton::Primary && !completeDisable && !bounce) OnMouseDownBehavior();
}

void DogButtonBase::PointerReleased(const PointerEvent&) {
  if (!completeDisable) SetCursorToClickable();
}

void DogButtonBase::OnMouseEnterBehavior() {
  mouseOver = true;
  onPointerEnterEvents();
}

void DogButtonBase::OnMouseOverBehavior() {
  const Ref<Object> parent = object->Parent();
  if (completeDisable || !parent) return;
  mouseOver = isLarge = true;
  defaultScale = parent->LocalPose().scale;
  defaultPosition = parent->LocalPose().position;
  parent->SetLocalScale(defaultScale * (1 + overScaleAddition));
  parent->SetLocalPosition(defaultPosition + overPositionUpdate);
}

void DogButtonBase::OnMouseExitBehavior() {
  if (!isLarge) return;
  ClearScale();
  onPointerExitEvents();
}

void DogButtonBase::EndHover() {
  mouseOver = false;
  if (!completeDisable && isLarge && IsInteractable()) OnMouseExitBehavior();
}

void DogButtonBase::SetCursorToClickable() {
  if (completeDisable || (useGlobalGUIActiveStatus && !globalGUIStatus)) return;
  if (!cursorRef) SetReferences();
  if (!cursorRef) return;
  neededCursorType = !IsInteractable()                                   ? lockedCursor
                     : object->world.Get<Input>().IsDown(Key::MouseLeft) ? CursorType::CLICKING
                                                                         : overCursor;
  cursorRef->SetCursor(neededCursorType);
}

void DogButtonBase::OnMouseDownBehavior() {
  if (!IsInteractable()) return;
  neededCursorType = CursorType::CLICKING;
  if (cursorRef) cursorRef->SetCursor(neededCursorType);
  if (!bounce) {
    mouseOver = false;
    OnMouseExitBehavior();
  }
  if (disableOnClick) disabledFromInteraction = true;
  if (!mouseDownSound.empty()) object->world.Get<Sound>().Play(mouseDownSound);
  ButtonBehavior();
}

void DogButtonBase::ButtonBehavior() {
  Log::Error("ButtonBehavior not overridden.");
}

// --- locks

void DogButtonBase::LockScale() {
  mouseOver = false;
  OnMouseExitBehavior();
  scaleLocked = true;
}

void DogButtonBase::UnlockScale() {
  scaleLocked = false;
  EndHover();
}

void DogButtonBase::HardDisable() {
  OnMouseExitBehavior();
  completeDisable = true;
}

void DogButtonBase::ClearScale() {
  isLarge = false;
  const Ref<Object> parent = object->Parent();
  if (!parent) return;
  parent->SetLocalScale(defaultScale);
  parent->SetLocalPosition(defaultPosition);
}

// --- a button that calls back

void CoreButton::OnStart() {
  DogButtonBase::OnStart();
  if (!startActive) LockScale();
}

void CoreButton::ButtonBehavior() {
  const OnClickDelegate callback = onClickCallback;  // the events may remove the button
  onClickEvents();
  if (callback) callback();
}
