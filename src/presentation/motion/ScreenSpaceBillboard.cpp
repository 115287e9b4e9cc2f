/*
 * Keeps a canvas panel at the screen position of a followed object or a fixed place.
 * UpdateBillboard runs after each frame: it projects the place, decides whether the panel is
 * shown, then sets position, size and sorting order, and last calls LockToScreen, which measures
 * the reference parts where they now are and pushes the panel back inside the margins.
 * LockToScreen can also be given taken areas, which WayToFreePlace then tries to avoid.
 */
#include "presentation/motion/ScreenSpaceBillboard.h"

#include "engine/canvas/Canvas.h"
#include "engine/drawing/Drawing.h"
#include "engine/text/TextLabel.h"

COMPONENT(ScreenSpaceBillboard)

void ScreenSpaceBillboard::AwakeBehavior() {
  if (!mainTransform) mainTransform = object;
  // Must be read before the first update, which writes a scale derived from it; read later, the
  // factors would pile up. Only x is kept, as the panel is scaled evenly.
  defaultScale = mainTransform->LocalPose().scale.x;
  group = mainTransform->GetOrAdd<CanvasGroup>();
  UpdateBillboard(false);
}

void ScreenSpaceBillboard::SetFollowTransform(Ref<Object> follow) {
  // Object and fixed place exclude each other, so each setter clears the other one.
  followPos.reset();
  followTransform = follow;
  UpdateBillboard(true);
}

void ScreenSpaceBillboard::SetFollowPosition(Vector3 position) {
  followPos = position;
  followTransform = nullptr;
  UpdateBillboard(true);
}

Vector3 ScreenSpaceBillboard::GetAssociatedPosition() const {
  if (!followPos) Log::Error("No follow position set.");
  return followPos.value_or(Vector3());
}

void ScreenSpaceBillboard::UpdateBillboard(bool) {
  if (!followTransform && !followPos) return;
  if (!cameraRef) cameraRef = object->world.Get<Drawing>().MainCamera();
  if (!cameraRef || !mainTransform || !group) return;
  const Vector3 followed = followTransform ? followTransform->Position() : *followPos;
  const Vector3 seen = cameraRef->WorldToScreen(followed + worldspaceOffset);
  const float distance = (followed - cameraRef->object->Position()).Length();
  const bool isGone = leavesWithThing && !IsInPicture(followed);
  const bool isBlurred = cameraRef->aperture > 0;  // behind a screen that is open
  // Hidden through the opacity, the panel stays active and keeps being updated, so it can come
  // back by itself.
  group->opacity = seen.z > 0 && distance <= maxCameraDistance && !isGone && !isBlurred ? 1.f : 0.f;
  if (group->opacity == 0) return;

  const Ref<Object> parent = mainTransform->Parent();
  // Turns canvas units into screen units: with a parent scale of 2, an offset of 10 moves the
  // panel by 20.
  const float unit = parent ? parent->Scale().x : 1;
  mainTransform->SetPosition(
      {seen.x + screenSpaceOffset.x * unit, seen.y + screenSpaceOffset.y * unit, mainTransform->Position().z});
  // The lower bound avoids a division by zero when both distances are equal. With the defaults, a
  // distance of 13 gives a share of 0.5 and so 1.5 times the default size.
  const float range = std::max(cameraDistHigh - cameraDistLow, 1e-3f);
  const float share = std::clamp((distance - cameraDistLow) / range, 0.f, 1.f);
  const float size = defaultScale * (1 + Mix(scaleHigh, scaleLow, share));
  mainTransform->SetLocalScale({size, size, size});
  // Nearer means a higher order: 2.3 away gives -23, 10 away gives -100. Rounding to tenths lets
  // panels at almost the same distance share one.
  if (const Ref<Canvas> own = mainTransform->Get<Canvas>()) own->sortingOrder = -int(std::lrint(distance * 10));
  LockToScreen();
}

bool ScreenSpaceBillboard::IsInPicture(Vector3 place) const {
  const Vector3 seen = cameraRef->WorldToScreen(place);
  const Vector2 screen = object->world.Get<Drawing>().ScreenSize();
  return seen.x >= 0 && seen.y >= 0 && seen.x <= screen.x && seen.y <= screen.y;
}

/// The shortest way on which parts leave all that is taken without leaving the room that they are in; none if there is
/// no such place.
static Vector2 WayToFreePlace(const std::vector<Rect>& parts, const Rect& room, const std::vector<Rect>& taken) {
  const auto IsFree = [&](Vector2 way) {
    // Each side gives way by half a unit, so that parts which merely touch an edge, or miss it by
    // rounding, still count as free.
    static constexpr Vector2 slack{0.5f, 0.5f};
    return std::ranges::all_of(parts, [&](const Rect& part) {
      const Rect there{part.low + way + slack, part.high + way - slack};
      return there.Within(room) == there &&
             std::ranges::none_of(taken, [&](const Rect& other) { return !other.Within(there).IsEmpty(); });
    });
  };
  if (IsFree({})) return {};
  // Each candidate brings a part just beside a taken area. If a part spans 0 to 10 and the area 6
  // to 20, the ways are -4 and 20. Horizontal and vertical steps are combined freely below, since
  // a corner may need one from each of two areas.
  std::vector<Vector2> steps{{0, 0}};  // to the edges of what is taken
  for (const Rect& part : parts)
    for (const Rect& other : taken)
      if (!other.Within(room).IsEmpty()) steps.insert(steps.end(), {other.low - part.high, other.high - part.low});
  Vector2 shortest;
  float least = std::numeric_limits<float>::infinity();
  for (const Vector2 aside : steps)
    for (const Vector2 up : steps)
      if (const Vector2 way{aside.x, up.y}; way.Length() < least && IsFree(way)) {
        shortest = way;
        least = way.Length();
      }
  return shortest;
}

void ScreenSpaceBillboard::LockToScreen(const std::vector<Rect>& taken) {
  // Turned inside out, so that the first corner replaces both bounds; without any usable part it
  // stays empty and the panel is not moved.
  static constexpr Rect nothing{{1e9f, 1e9f}, {-1e9f, -1e9f}};
  Rect around = nothing;
  std::vector<Rect> parts;
  for (const Ref<CanvasArea>& part : referenceTransforms) {
    if (!part || !part->object->IsActive()) continue;
    const Ref<TextLabel> text = part->object->Get<TextLabel>();
    const Rect area = text ? text->TextArea() : part->Area();
    Rect& seen = parts.emplace_back(nothing);
    // All four corners are needed, because a turned part can reach farthest with any of them.
    for (const Vector2 point : {area.low, area.high, Vector2{area.low.x, area.high.y}, {area.high.x, area.low.y}}) {
      const Vector3 corner = part->object->WorldPose().Outward(Vector3{point.x, point.y, 0});
      for (Rect* grown : {&seen, &around})
        *grown = {{std::min(grown->low.x, corner.x), std::min(grown->low.y, corner.y)},
                  {std::max(grown->high.x, corner.x), std::max(grown->high.y, corner.y)}};
    }
  }
  if (around.IsEmpty()) return;
  const Vector2 screen = object->world.Get<Drawing>().ScreenSize();
  const float unit = mainTransform->Parent() ? mainTransform->Parent()->Scale().x : 1, edge = screenMargin * unit;
  const Rect room{{edge, lowerMargin * unit}, screen - Vector2{edge, edge}};
  // With limits 16 and 1904, a low end at -20 gives 36 and a high end at 1930 gives -26. If both
  // ends stick out, the low one wins.
  const auto Excess = [](float low, float high, float least, float most) {
    return low < least ? least - low : std::min(most - high, 0.f);
  };
  Vector2 way{Excess(around.low.x, around.high.x, room.low.x, room.high.x),
              Excess(around.low.y, around.high.y, room.low.y, room.high.y)};
  // The search starts from where the parts lie after the first push, so its way is added to that
  // one.
  for (Rect& part : parts) part = {part.low + way, part.high + way};
  way = way + WayToFreePlace(parts, room, taken);
  mainTransform->SetPosition(mainTransform->Position() + Vector3{way.x, way.y, 0});
}
