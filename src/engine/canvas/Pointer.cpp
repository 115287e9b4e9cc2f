#include "engine/canvas/Pointer.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/canvas/Widget.h"
#include "engine/drawing/Drawing.h"
#include "engine/flatphysics/FlatWorld.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"

/// How far a press may slip before it becomes a drag, in heights of the screen. A fingertip rolls while it taps.
static constexpr float slip = 0.014f, slipOfFinger = 0.021f;

// --- what lies there

std::vector<PointerHit> Pointer::HitsAt(Vector2 point, float reach) const {
  const Drawing& drawing = world.Get<Drawing>();
  std::vector<PointerHit> found;
  const auto AddCanvases = [&](const Camera::Ray& ray, Ref<Camera> camera) {
    std::vector<Canvas*> shown;
    for (Canvas* canvas : Canvas::all)
      if (canvas->IsActive() && &canvas->object->world == &world && canvas->IsSeenBy(camera)) shown.push_back(canvas);
    std::ranges::reverse(shown);
    std::ranges::stable_sort(shown, [&](const Canvas* a, const Canvas* b) {
      const auto Depth = [&](const Canvas* canvas) {
        return Dot(canvas->object->Position() - ray.from, ray.direction);
      };
      return a->sortingOrder != b->sortingOrder ? a->sortingOrder > b->sortingOrder : Depth(a) < Depth(b);
    });
    for (Canvas* canvas : shown) canvas->FindHits(ray, camera, found, canvas->isOnScreen ? reach : 0);
  };
  const View screen = drawing.ScreenView();
  AddCanvases({{point.x, point.y, screen.eye.z}, screen.forward}, nullptr);
  for (const Ref<Camera>& camera : drawing.WindowCameras()) {
    if (!camera->Look().area.Contains(point)) continue;
    const Camera::Ray ray = camera->RayThrough(point);
    AddCanvases(ray, camera);
    const size_t free = found.size();
    for (const Ref<FlatCollider>& collider : world.Get<FlatPhysics>().Colliders())
      if (camera->layers >> collider->object->layer & 1)
        if (const auto place = MeetSheet(ray, collider->object->WorldPose()))
          if ((*place - ray.from).Length() <= camera->far && collider->Covers(*place))
            found.push_back({collider->object, nullptr, camera, 0, 0, (*place - ray.from).Length(), *place});
    // Triggers are places, not things.
    Hit hits[32];
    const Seen seen{.layers = Seen().layers & uint32_t(camera->layers), .triggers = false};
    const size_t count = world.Get<Physics>().CastRay(ray.from, ray.direction * camera->far, hits, seen);
    for (const Hit& hit : std::span(hits, count))
      found.push_back({hit.object, nullptr, camera, 0, 0, hit.distance, hit.point});
    std::stable_sort(found.begin() + free, found.end(),
                     [](const PointerHit& a, const PointerHit& b) { return a.distance < b.distance; });
  }
  return found;
}

static Ref<Object> NearestThatUses(Component::PointerUse use, Ref<Object> object) {
  while (object && !object->Uses(use)) object = object->Parent();
  return object;
}

static Ref<Object> TakerOf(const std::vector<PointerHit>& hits) {
  return hits.empty() ? nullptr : NearestThatUses(Component::PointerUse::Press, hits[0].object);
}

float Pointer::ReachOfFinger() const {
  const Vector2 screen = world.Get<Drawing>().ScreenSize();
  const float pointSize = std::min(screen.x, screen.y) / 360;  // as phones count them
  return 22 * pointSize;
}

std::vector<PointerHit> Pointer::HitsOfFinger(Vector2 point) const {
  const auto IsButton = [](const PointerHit& hit) {
    return bool(NearestThatUses(Component::PointerUse::Press, hit.object));
  };
  std::vector<PointerHit> exact = HitsAt(point);
  if (!exact.empty() && IsButton(exact[0])) return exact;
  std::vector<PointerHit> near = HitsAt(point, ReachOfFinger());
  std::erase_if(near, [&](const PointerHit& hit) {
    return !hit.canvas || !hit.canvas->isOnScreen || !hit.object->Get<CanvasArea>() || !IsButton(hit);
  });
  const auto MiddleOf = [](const PointerHit& hit) {
    const std::array<Vector3, 4> corners = hit.object->Get<CanvasArea>()->Corners();
    const Vector3 middle = Mix(corners[0], corners[2], 0.5f);
    return Vector2{middle.x, middle.y};
  };
  std::ranges::stable_sort(near, {}, [&](const PointerHit& hit) { return (MiddleOf(hit) - point).Length(); });
  // One that lies behind something else, such as a question, is out of reach.
  const auto nearest = std::ranges::find_if(
      near, [&](const PointerHit& hit) { return TakerOf(HitsAt(MiddleOf(hit))) == TakerOf({hit}); });
  if (nearest != near.end()) exact.insert(exact.begin(), *nearest);
  return exact;
}

std::vector<PointerHit> Pointer::HitsOfPointer(Vector2 point) const {
  return world.Get<Input>().IsPointerFinger() ? HitsOfFinger(point) : HitsAt(point);
}

Vector2 Pointer::PlaceOn(const Object& object, Vector2 point) const {
  const Ref<Canvas> canvas = object.GetAbove<Canvas>();
  const Drawing& drawing = world.Get<Drawing>();
  Camera::Ray ray{{point.x, point.y, drawing.ScreenView().eye.z}, {0, 0, 1}};
  if (!canvas || !canvas->isOnScreen) {
    const Ref<Camera> camera = canvas && canvas->camera ? canvas->camera : drawing.MainCamera();
    if (!camera) return {};
    ray = camera->RayThrough(point);
  }
  const std::optional<Vector3> place = MeetSheet(ray, object.WorldPose());
  if (!place) return {};
  const Vector3 seen = object.WorldPose().Inward(*place);
  return {seen.x, seen.y};
}

bool Pointer::IsOverInterface() const {
  return std::ranges::any_of(
      hits, [](const PointerHit& hit) { return hit.canvas || (hit.object && hit.object->Get<FlatCollider>()); });
}

void Pointer::Select(Ref<Widget> widget) {
  if (widget == selected) return;
  const Ref<Widget> before = std::exchange(selected, widget);
  if (before) before->Deselected();
  if (selected && selected == widget) selected->Chosen();
}

// --- each frame

void Pointer::BeforeFrame() {
  for (size_t i = 0; i < Canvas::all.size(); ++i)
    if (Canvas* canvas = Canvas::all[i]; canvas->IsActive() && &canvas->object->world == &world) canvas->Update();
  FollowMouse();
  FollowFingers();
}

void Pointer::AfterFrame() {
  for (size_t i = 0; i < Canvas::all.size(); ++i)
    if (Canvas* canvas = Canvas::all[i]; canvas->IsActive() && &canvas->object->world == &world) canvas->Update();
}

bool Pointer::IsStray(Vector2 point) const {
  static constexpr double longestPause = 0.3;
  const bool isFinger = world.Get<Input>().IsPointerFinger();
  const float reach = isFinger ? ReachOfFinger() : slip * world.Get<Drawing>().ScreenSize().y;
  return world.clock.realNow - lastPress.end < longestPause && (point - lastPress.place).Length() < reach &&
         lastPress.taker != TakerOf(HitsOfPointer(point));
}

void Pointer::FollowMouse() {
  Input& input = world.Get<Input>();
  const Vector2 place = input.PointerInView() * world.Get<Drawing>().ScreenSize();
  // A finger that was lifted is nowhere.
  const bool isThere = !input.IsPointerFinger() || input.IsDown(Key::MouseLeft) || input.WasReleased(Key::MouseLeft);
  hits = isThere ? HitsOfPointer(place) : std::vector<PointerHit>();
  if (!tellsObjects) return;
  if (input.WasPressed(Key::MouseLeft)) {
    if (IsStray(place)) input.Ignore(Key::MouseLeft);
    else lastPress = {TakerOf(hits), place};
  }
  mouse.event.scrolled = {0, input.Axis("Mouse ScrollWheel") * 10};
  if (isThere) MoveTo(mouse, place, hits);
  else Hover(mouse, {});
  mouse.isThere = isThere;
  static constexpr Key keys[] = {Key::MouseLeft, Key::MouseRight, Key::MouseMiddle};
  for (Press& press : mouse.presses) Hold(mouse, press, input.IsDown(keys[int(press.button)]));
}

void Pointer::FollowFingers() {
  if (!tellsObjects) return;
  for (const Touch& touch : world.Get<Input>().Touches()) {
    if (touch.isPointer) continue;
    auto tip = std::ranges::find(fingers, touch.finger, &Tip::finger);
    if (tip == fingers.end()) {
      int number = 1;  // the lowest that no other finger has
      while (std::ranges::any_of(fingers, [&](const Tip& other) { return other.event.finger == number; })) ++number;
      tip = fingers.insert(tip, Tip{.finger = touch.finger, .event = {.finger = number}});
    }
    MoveTo(*tip, touch.position, HitsOfFinger(touch.position));
    tip->isThere = true;
    if (touch.hasBegun || !touch.hasEnded) Hold(*tip, tip->presses[0], true);
    if (!touch.hasEnded) continue;
    Hold(*tip, tip->presses[0], false);
    Hover(*tip, {});
    fingers.erase(tip);
  }
}

void Pointer::MoveTo(Tip& tip, Vector2 position, const std::vector<PointerHit>& found) {
  PointerEvent& event = tip.event;
  event.moved = tip.isThere ? position - event.position : Vector2();
  event.position = event.pressedAt = position;
  event.target = found.empty() ? nullptr : found[0].object;
  event.point = found.empty() ? Vector3() : found[0].point;
  std::vector<Ref<Object>> now;
  for (Ref<Object> object = event.target; object; object = object->Parent()) now.push_back(object);
  Hover(tip, now);
  if (event.scrolled == Vector2()) return;
  for (const Ref<Object>& object : now)
    if (object && object->Uses(Component::PointerUse::Scroll)) return object->Tell(&Component::Scrolled, event);
}

void Pointer::Hover(Tip& tip, const std::vector<Ref<Object>>& now) {
  const std::vector<Ref<Object>> before = std::exchange(tip.under, now);
  const auto TellEach = [&](const std::vector<Ref<Object>>& objects, const std::vector<Ref<Object>>& except,
                            auto call) {
    for (const Ref<Object>& object : objects)
      if (object && !std::ranges::count(except, object)) object->Tell(call, tip.event);
  };
  TellEach(before, now, &Component::PointerLeft);
  TellEach(now, before, &Component::PointerEntered);
  TellEach(now, {}, &Component::PointerOver);
}

void Pointer::Hold(Tip& tip, Press& press, bool isDown) {
  if (!isDown && !press.isDown) return;
  PointerEvent event = tip.event;
  event.button = press.button;
  const auto Tell = [&](const Ref<Object>& object, auto call) {
    if (object) object->Tell(call, event);
  };
  const Ref<Object> target = NearestThatUses(Component::PointerUse::Press, event.target);
  if (isDown && !press.isDown) {
    press = {press.button, target, NearestThatUses(Component::PointerUse::Drag, event.target), event.position, true};
    const Ref<ScrollArea> list = event.target ? event.target->GetAbove<ScrollArea>() : nullptr;
    press.mayClick = !list || !list->Stop();  // who stops a list means nothing that passes just then
    if (selected && selected->object != target.Get()) Select(nullptr);
    return Tell(press.pressed, &Component::PointerPressed);
  }
  event.pressedAt = press.from;
  // Also in the frame in which it is let go: on a slow machine a flick has no other.
  const float way = (event.position - press.from).Length();
  const bool isFinger = &tip != &mouse || world.Get<Input>().IsPointerFinger();
  const float slack = (isFinger ? slipOfFinger : slip) * world.Get<Drawing>().ScreenSize().y;
  if (!press.isDragging && press.dragged && way > slack) {
    press.isDragging = true;
    if (press.dragged != press.pressed) {
      press.mayClick = false;
      Tell(std::exchange(press.pressed, nullptr), &Component::PointerReleased);
    }
    Tell(press.dragged, &Component::DragBegan);
  }
  if (press.isDragging && !(event.moved == Vector2())) Tell(press.dragged, &Component::Dragged);
  if (isDown) return;
  const Press ended = std::exchange(press, {press.button});
  // Who drags does not click: a list that is flicked on has another row there by then.
  if (&press == &mouse.presses[0] && !ended.isDragging) lastPress.end = world.clock.realNow;
  Tell(ended.pressed, &Component::PointerReleased);
  if (ended.mayClick && ended.pressed == target) Tell(ended.pressed, &Component::PointerClicked);
  if (ended.isDragging) Tell(ended.dragged, &Component::DragEnded);
}
