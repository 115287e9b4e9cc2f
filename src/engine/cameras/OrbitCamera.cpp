/*
 * Places a camera on a curve around one object and turns it towards another, following both
 * through trails that may lag. Turn changes just the two axis values; AfterFrame makes a place of
 * them by way of Offset. A trail is empty until it is first used and then starts right on its
 * target, which is how Watch gets rid of any lag.
 */
#include "engine/cameras/OrbitCamera.h"

#include "engine/scene/Scene.h"

COMPONENT(OrbitCamera)

void OrbitCamera::Watch(Ref<Object> target) {
  follow = lookAt = target;
  centre = aim = std::nullopt;
}

void OrbitCamera::Turn(Vector2 push) {
  const auto Change = [](const Axis& axis, float by) { return by * axis.maxSpeed * (axis.isInverted ? -1 : 1); };
  // Wraps into -180 to 180: at 170, a change of -25 leads to 195 and so to -165.
  horizontal.value = std::remainder(horizontal.value - Change(horizontal, push.x), 360.f);
  vertical.value = std::clamp(vertical.value + Change(vertical, push.y), 0.f, 1.f);
}

void OrbitCamera::ScaleTo(float radius) {
  if (middle.radius <= 0 || radius <= 0) return;
  // Worked out before the loop, which overwrites `middle` as well.
  const float factor = radius / middle.radius;
  for (Rig* rig : {&top, &middle, &bottom}) *rig = {rig->height * factor, rig->radius * factor};
}

void OrbitCamera::Warp(Vector3 delta) {
  // Position and goal shift alike, so the lag stays as it was and Follow does not take the jump
  // for speed.
  for (std::optional<Trail>* trail : {&centre, &aim})
    if (*trail) **trail = {(*trail)->position + delta, (*trail)->goal + delta};
  object->SetPosition(object->Position() + delta);
}

Vector3 OrbitCamera::Offset() const {
  // At 0, 0.5 and 1 only the bottom, middle or top rig has any weight; at 0.25 the weights are
  // 0.375, 0.75 and -0.125.
  const float t = vertical.value;
  const auto Through = [&](float low, float mid, float high) {  // the parabola through all three
    return low * (1 - t) * (1 - 2 * t) + mid * 4 * t * (1 - t) + high * t * (2 * t - 1);
  };
  const Vector3 behind{0, Through(bottom.height, middle.height, top.height),
                       -Through(bottom.radius, middle.radius, top.radius)};
  return Quaternion::About({0, 1, 0}, horizontal.value) * behind;
}

/// Solved exactly for a goal that has moved evenly, so that the lag is the same at any frame rate.
void OrbitCamera::Trail::Follow(Vector3 newGoal, float seconds, float damping) {
  if (damping > 0 && seconds > 0) {
    // The lag at which it keeps pace with the goal: 1 metre in 0.1 seconds with a damping of 0.5
    // makes 5 metres. Only the difference from that dies away.
    const Vector3 steadyLag = (newGoal - goal) * (damping / seconds);
    position = newGoal - steadyLag + (position - goal + steadyLag) * std::exp(-seconds / damping);
  } else if (damping <= 0) {
    position = newGoal;
  }
  goal = newGoal;
}

void OrbitCamera::AfterFrame() {
  const auto Lagging = [&](std::optional<Trail>& trail, const Object& target) {
    if (!trail) trail = {target.Position(), target.Position()};
    trail->Follow(target.Position(), object->world.clock.realFrame, damping);
    return trail->position;
  };
  // Moves before it turns, since the rotation is measured from the new place.
  if (follow) object->SetPosition(Lagging(centre, *follow) + Offset());
  if (!lookAt) return;
  Lagging(aim, *lookAt);
  object->SetRotation(Quaternion::Looking(Aim() - object->Position()));
}
