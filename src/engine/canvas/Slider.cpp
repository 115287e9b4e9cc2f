#include "engine/canvas/Slider.h"

#include "engine/canvas/Pointer.h"

COMPONENT(Slider)

void Slider::Set(float newValue) {
  const float before = value;
  SetSilently(newValue);
  if (value != before) onChange();
}

void Slider::SetSilently(float newValue) {
  value = std::clamp(isWhole ? std::nearbyint(newValue) : newValue, lowest, std::max(lowest, highest));
  const float share = highest > lowest ? (value - lowest) / (highest - lowest) : 0;
  if (handle) handle->SetAnchors(isVertical ? Rect{{0, share}, {1, share}} : Rect{{share, 0}, {share, 1}});
  if (bar) bar->SetAnchors({{0, 0}, isVertical ? Vector2{1, share} : Vector2{share, 1}});
}

void Slider::Follow(const PointerEvent& event) {
  // The way that the handle can go is the area around it.
  const Ref<CanvasArea>& moving = handle ? handle : bar;
  const Ref<Object> way = moving ? moving->object->Parent() : nullptr;
  const Ref<CanvasArea> track = way ? way->Get<CanvasArea>() : object->Get<CanvasArea>();
  if (!track) return;
  const Rect area = track->Area();
  const Vector2 place = object->world.Get<Pointer>().PlaceOn(*track->object, event.position) - area.low;
  const float share = isVertical ? place.y / area.Size().y : place.x / area.Size().x;
  Set(lowest + (highest - lowest) * std::clamp(share, 0.f, 1.f));
}

void Slider::PointerPressed(const PointerEvent& event) {
  Widget::PointerPressed(event);
  if (isPressed) Follow(event);
}

void Slider::Dragged(const PointerEvent& event) {
  if (isPressed) Follow(event);
}

void Slider::PointerReleased(const PointerEvent& event) {
  const bool wasPressed = isPressed;
  Widget::PointerReleased(event);
  if (wasPressed) onRelease();
}
