#include "engine/canvas/Widget.h"

#include "engine/canvas/Pointer.h"

Widget::State Widget::CurrentState() const {
  if (!isInteractable) return State::Disabled;
  if (isPressed && isPointerOver) return State::Pressed;
  if (IsSelected()) return State::Selected;
  return isPointerOver ? State::Highlighted : State::Normal;
}

void Widget::Select() {
  object->world.Get<Pointer>().Select(this);
}

bool Widget::IsSelected() const {
  return object->world.Get<Pointer>().Selected().Get() == this;
}

void Widget::PointerPressed(const PointerEvent& event) {
  if (!isInteractable || event.button != PointerButton::Primary) return;
  isPressed = true;
  Select();
}

void Widget::Disabled() {
  isPointerOver = isPressed = false;
  if (IsSelected()) object->world.Get<Pointer>().Select(nullptr);
}

void Widget::ShowState(bool atOnce) {
  if (!graphic) graphic = object->Get<Graphic>();
  if (!graphic) return;
  const Color* const shades[] = {&colors.normal, &colors.highlighted, &colors.pressed, &colors.selected,
                                 &colors.disabled};
  const Color& shade = *shades[int(CurrentState())];
  const Color wanted = shade * Color{colors.multiplier, colors.multiplier, colors.multiplier, 1};
  if (graphic->tint == wanted) return;
  const float step = atOnce || colors.fadeSeconds <= 0 ? 1 : object->world.clock.realFrame / colors.fadeSeconds;
  const auto Near = [&](float now, float then) { return now + std::clamp(then - now, -step, step); };
  graphic->tint = {Near(graphic->tint.r, wanted.r), Near(graphic->tint.g, wanted.g), Near(graphic->tint.b, wanted.b),
                   Near(graphic->tint.a, wanted.a)};
}
