/*
 * Makes buttons, scroll bars and sliders follow the interactive flag of the GUI manager and set
 * the cursor while the pointer is over them. They keep their references to manager and cursor in
 * StockManners. Each frame they first bring isInteractable up to date, then run their base class,
 * and then ask for a cursor. Without a manager the flag has no value, and isInteractable is left
 * as it is.
 */
#include "presentation/gui/StockWidgets.h"

#include "core/registry/ObjectRegistration.h"
#include "engine/canvas/PointerEvent.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "player/hud/GUIManagerPens.h"

COMPONENT(CoreButtonStockGUI)
COMPONENT(CoreScrollbarStockGUI)
COMPONENT(CoreSliderStockGUI)
COMPONENT(EventSenderStockGUI)
COMPONENT(ScrollBoxNoDrag)

void StockManners::SetReferences() {
  // The button calls this in Created and again in Begin, so what was not there the first time is
  // looked up once more.
  if (UIManagerRef && cursorRef) return;
  UIManagerRef = GlobalIfAny<GUIManagerPens>();
  cursorRef = GlobalIfAny<CursorController>();
}

std::optional<bool> StockManners::GUIInteractiveStatus() const {
  return UIManagerRef ? std::optional(UIManagerRef->GUIInteractiveStatus) : std::nullopt;
}

void StockManners::ShowCursor(const Widget& widget, CursorController::CursorType over,
                              CursorController::CursorType down) const {
  if (!cursorRef) return;
  const bool isHeld = widget.object->world.Get<Input>().IsDown(Key::MouseLeft);
  cursorRef->SetCursor(!widget.isInteractable ? CursorController::CursorType::LOCKED_CLICKABLE : isHeld ? down : over);
}

// --- buttons

bool CoreButtonStockGUI::IsLocked() const {
  // Without a manager the status is empty, which does not equal false, so the button counts as
  // unlocked.
  return useGlobalGUIActiveStatus && manners.GUIInteractiveStatus() == false;
}

void CoreButtonStockGUI::SetUsable(bool on) {
  if (std::exchange(isUsable, on) != on) isInteractable = on && !IsLocked();
}

void CoreButtonStockGUI::EachFrame() {
  if (useGlobalGUIActiveStatus && manners.UIManagerRef) isInteractable = isUsable && !IsLocked();
  // Tells only of the change from usable to locked. A pointer that rests on the button through the
  // lock then finds needsReEnter set when it clicks.
  if (std::exchange(previousInteractableState, isInteractable) != isInteractable && !isInteractable)
    needsReEnter = true;
  Button::EachFrame();
  if (!isPointerOver) return;
  manners.ShowCursor(*this, CursorController::CursorType::CLICKABLE, CursorController::CursorType::CLICKING);
  if (isInteractable) onPointerOverEvents();
}

void CoreButtonStockGUI::PointerEntered(const PointerEvent& event) {
  Button::PointerEntered(event);
  needsReEnter = !isInteractable;
  if (isInteractable) onPointerEnterEvents();
}

void CoreButtonStockGUI::PointerLeft(const PointerEvent& event) {
  Button::PointerLeft(event);
  needsReEnter = false;
  if (isInteractable) onPointerExitEvents();
}

void CoreButtonStockGUI::PointerClicked(const PointerEvent& event) {
  if (!isInteractable || event.button != PointerButton::Primary) return;
  // Swallows one click and clears the flag. A locked button has returned above, so its clicks do
  // not use the flag up.
  if (std::exchange(needsReEnter, false)) return;
  if (!mouseDownSound.empty()) object->world.Get<Sound>().Play(mouseDownSound);
  const OnClickDelegate callback = onClickCallback;  // the event may remove the button
  Button::PointerClicked(event);
  if (callback) callback();
}

// --- bars and sliders

void CoreScrollbarStockGUI::Created() {
  ScrollBar::Created();
  manners.SetReferences();
}

void CoreScrollbarStockGUI::EachFrame() {
  // With the global flag ignored the status is empty: the bar keeps its own state and still asks
  // for a cursor. Only a status of false keeps it from asking, whereas a button then shows the
  // locked cursor.
  const std::optional<bool> status = useGlobalGUIActiveStatus ? manners.GUIInteractiveStatus() : std::nullopt;
  if (status) isInteractable = *status;
  ScrollBar::EachFrame();
  if (isPointerOver && status != false) manners.ShowCursor(*this, overCursor, downCursor);
}

void CoreSliderStockGUI::Created() {
  Slider::Created();
  manners.SetReferences();
}

void CoreSliderStockGUI::EachFrame() {
  const std::optional<bool> status = useGlobalGUIActiveStatus ? manners.GUIInteractiveStatus() : std::nullopt;
  if (status) isInteractable = *status;
  Slider::EachFrame();
  if (isPointerOver && status != false) manners.ShowCursor(*this, overCursor, downCursor);
}
