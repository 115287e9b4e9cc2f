#include "engine/canvas/ScrollArea.h"

#include "engine/canvas/Pointer.h"

COMPONENT(ScrollArea)

/// Seconds in which it springs back most of the way when it was pulled over its end.
static constexpr float springSeconds = 0.1f;

ScrollArea::Room ScrollArea::Measure() {
  const Rect view = object->Get<CanvasArea>()->Area();
  const Pose& pose = content->object->LocalPose();
  const Rect area = content->Area();
  const Vector2 scale{pose.scale.x, pose.scale.y}, place{pose.position.x, pose.position.y};
  return {view, {place + area.low * scale, place + area.high * scale}};
}

void ScrollArea::Move(Vector2 by) {
  if (by == Vector2()) return;
  content->object->SetLocalPosition(content->object->LocalPose().position + Vector3{by.x, by.y, 0});
}

/// What moves the content back into its bounds. Something shorter than the view stays at the top and left.
static float Excess(float low, float high, float viewLow, float viewHigh, bool restsHigh) {
  if (high - low <= viewHigh - viewLow) return restsHigh ? viewHigh - high : viewLow - low;
  return std::min(viewLow - low, 0.f) + std::max(viewHigh - high, 0.f);
}

Vector2 ScrollArea::Beyond() {
  const auto [view, inner] = Measure();
  return {isLevel ? Excess(inner.low.x, inner.high.x, view.low.x, view.high.x, false) : 0,
          isUpright ? Excess(inner.low.y, inner.high.y, view.low.y, view.high.y, true) : 0};
}

Vector2 ScrollArea::Position() {
  const auto [view, inner] = Measure();
  const Vector2 hidden = inner.Size() - view.Size(), below = view.low - inner.low;
  return {hidden.x > 0 ? std::clamp(below.x / hidden.x, 0.f, 1.f) : 0,
          hidden.y > 0 ? std::clamp(below.y / hidden.y, 0.f, 1.f) : 1};
}

void ScrollArea::SetPosition(Vector2 position) {
  speed = {};
  const auto [view, inner] = Measure();
  const Vector2 hidden = inner.Size() - view.Size(), wanted = hidden * position, below = view.low - inner.low;
  Move({isLevel && hidden.x > 0 ? below.x - wanted.x : 0, isUpright && hidden.y > 0 ? below.y - wanted.y : 0});
}

bool ScrollArea::Stop() {
  static constexpr float fast = 100;  // canvas units a second
  return std::exchange(speed, Vector2()).Length() > fast;
}

void ScrollArea::DragBegan(const PointerEvent& event) {
  if (!canBeDragged || !content || event.button != PointerButton::Primary) return;
  isHeld = true;
  speed = {};
  heldAt = object->world.Get<Pointer>().PlaceOn(*object, event.pressedAt);  // what was pressed stays under the finger
  const Vector3 place = content->object->LocalPose().position;
  heldPosition = {place.x, place.y};
  const std::vector<PointerHit> hits = object->world.Get<Pointer>().HitsAt(event.pressedAt);
  heldButton = hits.empty() || !givesOut ? nullptr : hits[0].object->GetAbove<Button>();
}

/// Pulled over its end it follows ever less.
static float Soften(float beyond, float length) {
  const float way = std::abs(beyond);
  return std::copysign(length * (1 - 1 / (way * 0.55f / length + 1)), beyond);
}

void ScrollArea::Dragged(const PointerEvent& event) {
  if (!isHeld) return;
  const Vector2 pointed = object->world.Get<Pointer>().PlaceOn(*object, event.position), pulled = pointed - heldAt;
  const Rect view = Measure().view;
  const bool isOut = pointed.x < view.low.x || pointed.x > view.high.x;
  if (heldButton && isOut && std::abs(pulled.x) > std::abs(pulled.y)) {
    isHeld = false;
    return std::exchange(heldButton, nullptr)->PointerClicked(event);
  }
  const Vector3 place = content->object->LocalPose().position;
  Move({isLevel ? heldPosition.x + pulled.x - place.x : 0, isUpright ? heldPosition.y + pulled.y - place.y : 0});
  const Vector2 beyond = Beyond(), length = Measure().view.Size();
  Move(beyond - Vector2{Soften(beyond.x, length.x), Soften(beyond.y, length.y)});
  const Vector3 now = content->object->LocalPose().position;
  const float seconds = std::max(object->world.clock.realFrame, 0.001f);
  speed = Mix(speed, Vector2{now.x - place.x, now.y - place.y} * (1 / seconds), 0.5f);
}

void ScrollArea::DragEnded(const PointerEvent&) {
  isHeld = false;
}

void ScrollArea::Scrolled(const PointerEvent& event) {
  if (!content) return;
  speed = {};
  Move({isLevel ? event.scrolled.x * -wheelStep : 0, isUpright ? event.scrolled.y * -wheelStep : 0});
  Move(Beyond());
}

void ScrollArea::AfterFrame() {
  if (!content) return;
  const float seconds = object->world.clock.realFrame;
  if (!isHeld) {
    Move(speed * seconds);
    speed = speed * std::pow(deceleration, seconds);
    if (speed.Length() < 1) speed = {};
    const Vector2 beyond = Beyond();
    if (!(beyond == Vector2())) {
      speed = speed * std::exp(-seconds / springSeconds * 2);
      const bool isNear = beyond.Length() < 0.5f;
      Move(isNear ? beyond : beyond * (1 - std::exp(-seconds / springSeconds)));
    }
  } else {
    speed = speed * std::exp(-seconds * 8);  // held still, it keeps none
  }
  FollowBars();
}

/// A bar that the player or the game has moved leads; otherwise it shows where the content is.
void ScrollArea::FollowBars() {
  Vector2 wanted = Position();
  const bool isLed = bar && bar->TakeOrder(), isLevelLed = levelBar && levelBar->TakeOrder();
  if (isLed) wanted.y = bar->Value();
  if (isLevelLed) wanted.x = levelBar->Value();
  if (isLed || isLevelLed) SetPosition(wanted);
  const auto [view, inner] = Measure();
  const Vector2 now = Position();
  if (levelBar) ShowBar(*levelBar, now.x, view.Size().x, inner.Size().x);
  if (!bar) return;
  const bool wasThere = bar->object->IsActiveItself();
  ShowBar(*bar, now.y, view.Size().y, inner.Size().y);
  if (barRoom == 0 || wasThere == bar->object->IsActiveItself()) return;
  const Ref<CanvasArea> area = object->Get<CanvasArea>();
  const float wider = wasThere ? barRoom : -barRoom;
  area->SetSize(area->GivenSize() + Vector2{wider, 0});
  area->SetPosition(area->Position() + Vector2{wider / 2, 0});
}

void ScrollArea::ShowBar(ScrollBar& shown, float place, float seen, float whole) {
  shown.Show(place, seen / std::max(whole, 1.f));
  shown.object->Activate(whole > seen + 1);
}

void ScrollArea::Disabled() {
  isHeld = false;
  speed = {};
}
