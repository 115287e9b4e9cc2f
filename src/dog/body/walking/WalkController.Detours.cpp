// A dog keeps clear of what stands beside its way. If it hangs on something all the same, it steps aside and finds its
// way anew from there.
#include "dog/body/walking/WalkController.h"
#include "core/space/RaycastUtil.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/hub/TightSpot.h"
#include "dog/body/walking/TurnInPlace.h"
#include "engine/navigation/Navigation.h"
#include "engine/scene/World.h"

/// Dogs that meet head-on both keep to the right; one that stands beside the way is passed on its other side. 1 is to
/// the right, 0 straight on.
float WalkController::GiveWayToDogs(Vector3 way) const {
  const Vector3 chest = legControllerRef->bodyFront->Position();
  const std::optional<Hit> met = object->world.Get<Physics>().NearestOnRay(
      chest, way,
      {.layers = MaskOf(Layers::bodyLayer, Layers::legsLayer, Layers::headLayer), .triggers = false, .except = object});
  const Ref<LegController> other = met ? met->object->Root().Get<LegController>() : nullptr;
  if (!other || (finalPathTarget && &finalPathTarget->Root() == other->object)) return 0;
  const Vector3 right = Cross({0, 1, 0}, way.Normalized());
  return Dot(other->bodyFront->Position() - chest, right) > 0.3f * legControllerRef->GetBerth() ? -1 : 1;
}

/// Holds the course between turns, and gives way to what one cheek is about to brush: a head is wider than a path.
void WalkController::Steer() {
  static constexpr float swerve = 30;  // degrees
  static constexpr float stiffness = 375;
  LegController& hub = *legControllerRef;
  const Vector3 flat{1, 0, 1}, up{0, 1, 0}, from = SightOrigin(), way = (facingTarget->Position() - from) * flat;
  const float nose = ((hub.mouth->Position() - from) * flat).Length();
  const Vector3 ahead = way.Normalized(), feeler = ahead * std::min(nose + hub.GetScale(), way.Length());
  const Vector3 right = Cross(up, ahead) * std::max(hub.GetBerth() * 1.3f, hub.GetHeadBerth() * 1.05f);
  const auto Brushes = [&](Vector3 side) {
    return !CleanCastToPosition(from + side + feeler, finalPathTarget, from + side * 0.5f);
  };
  float away = float(Brushes(-right)) - float(Brushes(right));
  if (away == 0) away = GiveWayToDogs(feeler * 1.5f);
  const Vector3 aim = from + Quaternion::About(up, swerve * away) * ahead * 100;
  hub.TorqueBodyTowardsPoint(*hub.bodyBack, aim, stiffness);
  hub.TorqueBodyTowardsPoint(*hub.bodyFront, aim, stiffness);
}

/// True while the dog is on a detour.
bool WalkController::UpdateDetour() {
  static constexpr float patience = 2.5f, longestDetour = 5;  // seconds
  const LegController& hub = *legControllerRef;
  const Vector3 chest = hub.internalFacingObj->Position() * Vector3{1, 0, 1};
  if (detourTimeLeft) {
    *detourTimeLeft -= StepSeconds();
    const bool isThere =
        !facingTarget || (facingTarget->Position() * Vector3{1, 0, 1} - chest).Length() < hub.GetBerth();
    if (!isThere && *detourTimeLeft > 0) return true;
    if (finalPathTarget) PlanAgain();
    else EndWalk();
    return true;
  }
  if (object->Get<TightSpot>()) return false;  // it need not go round
  timeWithoutHeadway +=
      StepSeconds() * (turnRef->IsDoingPlantedTurn() ? 0.4f : 1);  // a turn on the spot takes its time
  if ((chest - lastHeadwayPos).Length() > 0.7f * hub.GetScale() || !hub.IsValidRotation()) {
    lastHeadwayPos = chest;
    timeWithoutHeadway = 0;
  }
  if (timeWithoutHeadway < patience || !currentCallback || !finalPathTarget || !facingTarget) return false;
  timeWithoutHeadway = 0;
  const std::optional<Vector3> aside = FindDetour();
  if (!aside) return false;
  SetFacingPoint(*aside);
  detourTimeLeft = longestDetour;
  ++detours;
  return true;
}

/// Whether another dog, or anything else that the ground does not know of, stands close ahead in some direction.
bool WalkController::MeetsSomething(Vector3 way) const {
  static Hit met[20];
  const Vector3 chest = legControllerRef->bodyFront->Position(), half = Vector3{0.25f, 0.25f, 0.1f} * object->Scale().x;
  const size_t count = RaycastUtil::GoodBoxCastAllNonAlloc(object->world, {chest, half}, way,
                                                           Quaternion::Looking(way, {0, 1, 0}), way.Length(), met);
  std::vector<Ref<Object>> own{object};
  if (finalPathTarget) own.push_back(&finalPathTarget->Root());
  const Ref<MouthController> mouth = object->Get<MouthController>();
  if (mouth && mouth->IsCarryingObject()) own.push_back(&mouth->GetCarriedObject()->Root());
  return RaycastUtil::GetClosestHitIgnoringObjects(std::span(met, count), chest, own, true, true).has_value();
}

/// A free spot nearby, as little off its way as can be. None if nothing is in its way: it is only slow.
std::optional<Vector3> WalkController::FindDetour() {
  const float berth = legControllerRef->GetBerth(), distance = 2 * berth + legControllerRef->GetScale();
  const Navigation& ground = object->world.Get<Navigation>();
  const Vector3 from = SightOrigin(), mouth = legControllerRef->mouth->Position();
  const bool hasRoom =
      ground.NearestPoint(from, 0.3f, 2 * berth) && ground.NearestPoint({mouth.x, from.y, mouth.z}, 0.3f, 2 * berth);
  const Vector3 ahead = ((facingTarget->Position() - from) * Vector3{1, 0, 1}).Normalized();
  if (hasRoom && !MeetsSomething(ahead * 1.6f * legControllerRef->GetScale())) return std::nullopt;
  const float side = object->world.random.Chance(0.5f) ? 1 : -1;
  std::optional<Vector3> crowded;
  for (const float bearing : {45.f, -45.f, 90.f, -90.f, 135.f, -135.f}) {
    const Vector3 way = Quaternion::About({0, 1, 0}, bearing * side) * ahead * distance;
    const std::optional<Vector3> place = ground.NearestPoint(from + way, 0.3f, berth);
    if (!place || !CleanCastToPosition(from + way, nullptr)) continue;
    if (!MeetsSomething(way)) return place;
    if (!crowded) crowded = place;
  }
  return crowded;
}
