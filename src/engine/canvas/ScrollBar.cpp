#include "engine/canvas/ScrollBar.h"

#include "engine/canvas/Pointer.h"

COMPONENT(ScrollBar)

void ScrollBar::Set(float newValue) {
  const float before = value;
  SetSilently(newValue);
  if (value != before) onChange();
}

void ScrollBar::SetSilently(float newValue) {
  value = std::clamp(newValue, 0.f, 1.f);
  wasSet = true;
  PlaceHandle();
}

void ScrollBar::Show(float place, float newShare) {
  static constexpr float shortest = 0.05f;  // that a finger can still hold
  value = std::clamp(place, 0.f, 1.f);
  share = std::clamp(newShare, shortest, 1.f);
  PlaceHandle();
}

void ScrollBar::PlaceHandle() {
  const float low = value * (1 - share), high = low + share;
  if (handle) handle->SetAnchors(isVertical ? Rect{{0, low}, {1, high}} : Rect{{low, 0}, {high, 1}});
}

float ScrollBar::PlaceOf(const PointerEvent& event) const {
  const Ref<Object> way = handle ? handle->object->Parent() : nullptr;
  const Ref<CanvasArea> track = way ? way->Get<CanvasArea>() : object->Get<CanvasArea>();
  if (!track) return 0;
  const Rect area = track->Area();
  const Vector2 place = object->world.Get<Pointer>().PlaceOn(*track->object, event.position) - area.low;
  return isVertical ? place.y / area.Size().y : place.x / area.Size().x;
}

void ScrollBar::PointerPressed(const PointerEvent& event) {
  Widget::PointerPressed(event);
  if (!isPressed) return;
  grip = PlaceOf(event) - value * (1 - share);
  if (grip >= 0 && grip <= share) return;
  grip = share / 2;  // beside the handle: it comes to the pointer
  Dragged(event);
}

void ScrollBar::Dragged(const PointerEvent& event) {
  if (isPressed && share < 1) Set((PlaceOf(event) - grip) / (1 - share));
}
