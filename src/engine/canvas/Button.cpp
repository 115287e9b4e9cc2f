/*
 * Turns primary clicks into calls to listeners, and lets a toggle flip its state and its mark.
 */
#include "engine/canvas/Button.h"

COMPONENT(Button)
COMPONENT(Toggle)

void Button::PointerClicked(const PointerEvent& event) {
  if (isInteractable && event.button == PointerButton::Primary) onClick();
}

void Toggle::PointerClicked(const PointerEvent& event) {
  if (isInteractable && event.button == PointerButton::Primary) Set(!isOn);
  // Comes after the flip, so listeners to onClick already find the new state.
  Button::PointerClicked(event);
}

void Toggle::Set(bool on) {
  // Listeners hear of real changes only.
  if (isOn == on) return;
  SetSilently(on);
  onChange();
}

void Toggle::SetSilently(bool on) {
  isOn = on;
  if (mark) mark->Activate(isOn);
}
