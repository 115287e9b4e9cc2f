#include "engine/cameras/CameraCollision.h"

#include "engine/cameras/OrbitCamera.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"

COMPONENT(CameraCollision)

/// The same distance away, but so many degrees to the side and upwards.
static Vector3 Turned(Vector3 offset, Vector2 degrees) {
  const Vector3 level = Cross({0, 1, 0}, offset).Normalized();
  return Quaternion::About({0, 1, 0}, degrees.x) * (Quaternion::About(level, -degrees.y) * offset);
}

/// A spring that does not swing, solved exactly, so that it is the same at any frame rate.
void CameraCollision::Glide::Towards(float goal, float seconds, float easeSeconds) {
  const float rate = 5 / easeSeconds, away = value - goal, pull = (speed + rate * away) * seconds;
  const float left = std::exp(-rate * seconds);
  value = goal + (away + pull) * left;
  speed = (speed - rate * pull) * left;
}

void CameraCollision::AfterFrame() {
  const auto orbit = object->Get<OrbitCamera>();
  if (!orbit || !orbit->lookAt) {
    watched = nullptr;
    return;
  }
  const bool isNew = std::exchange(watched, orbit->lookAt) != orbit->lookAt;
  const Vector2 turn{orbit->horizontal.value, orbit->vertical.value};
  const bool isTurnedByHand = !isNew && turn != lastTurn;
  const float seconds = object->world.clock.realFrame;
  const Vector3 target = orbit->Aim(), offset = object->Position() - target;
  const float length = offset.Length();

  const bool isFree = FreeDistance(target, offset) >= length;
  float free = detour ? FreeDistance(target, Turned(offset, *detour)) : length;
  const bool isContent = detour ? !isFree && free >= std::min(nearest, length) : isFree;
  doubt = isContent || isTurnedByHand ? 0 : doubt + seconds;
  if (isNew || doubt > (isFree ? restlessness : patience)) {
    detour = isFree ? std::nullopt : FindDetour(target, offset);
    free = detour ? FreeDistance(target, Turned(offset, *detour)) : length;
    doubt = 0;
  }
  const Vector2 goal = detour.value_or(Vector2{});
  if (isNew || free >= std::min(nearest, length)) goalShare = std::min(free / length, 1.f);
  if (isNew) {
    aside = {goal.x};
    up = {goal.y};
    share = {goalShare};
  }
  aside.Towards(goal.x, seconds, easeSeconds);
  up.Towards(goal.y, seconds, easeSeconds);
  share.Towards(goalShare, seconds, easeSeconds);
  const Vector3 place = Turned(offset, {aside.value, up.value}) * share.value;
  object->SetPosition(target + place);
  object->SetRotation(Quaternion::Looking(-place));
  if (isTurnedByHand) {  // the side from which it looks is the player's choice from now on
    orbit->horizontal.value += std::exchange(aside, {}).value;
    if (detour) detour->x = 0;
  }
  lastTurn = {orbit->horizontal.value, orbit->vertical.value};
}

/// The one that changes the picture least. None when what it looks at is barred from everywhere.
std::optional<Vector2> CameraCollision::FindDetour(Vector3 target, Vector3 offset) const {
  static constexpr float highest = 60;  // degrees above the horizon
  const float length = offset.Length(), elevation = std::asin(offset.y / length) * 180 / pi;
  std::optional<Vector2> best;
  float least = INFINITY;
  for (const float x : {0.f, 20.f, -20.f, 40.f, -40.f, 60.f, -60.f}) {
    for (float y = 0; y == 0 || elevation + y <= highest; y += 12) {
      const float change = (std::abs(x) + y) / 60 + std::abs(x - aside.value) / 120;
      if (change >= least) continue;
      const float free = FreeDistance(target, Turned(offset, {x, y}));
      if (free < std::min(nearest, length) || change + 1 - free / length >= least) continue;
      least = change + 1 - free / length;
      best = {x, y};
    }
  }
  return best;
}

/// How far what it looks at can be seen on the way to that place. One of three sights may be barred: nobody minds the
/// pole of a lamp.
float CameraCollision::FreeDistance(Vector3 target, Vector3 offset) const {
  const Vector3 aside = Cross({0, 1, 0}, offset).Normalized();
  const float length = offset.Length();
  float free[] = {length, length, length};
  for (const int side : {-1, 0, 1}) {
    const Vector3 from = target + (aside * float(side) + Vector3{0, 1, 0}) * sightRadius;
    Hit hits[32];
    const Seen seen{uint32_t(int(layers)), false, &watched->Root()};
    const size_t count = object->world.Get<Physics>().CastRay(from, target + offset - from, hits, seen);
    for (const Hit& hit : std::span(hits, count))
      if (ignoredTag.empty() || hit.object->Root().tag != ignoredTag)
        free[side + 1] = std::min(free[side + 1], hit.distance);
  }
  std::ranges::sort(free);
  return free[1];
}
