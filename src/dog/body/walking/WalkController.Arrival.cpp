// Whether a dog is where it wants to be: it faces its target, is near enough, and has nothing in between.
#include "dog/body/walking/WalkController.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/RaycastUtil.h"
#include "core/util/AngleUtil.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/hub/TightSpot.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/scene/World.h"

static Hit results[100];  // of one cast at a time

bool WalkController::IsInPositionForTarget(Object& target) {
  const Ref<MouthController> mouth = object->Get<MouthController>();
  if (mouth && mouth->GetCarriedObject() == &target.Root()) return true;
  const bool isReached = (IsFacingObject(target) || IsBeforeSideHead(target)) && IsCloseToObject(target, false, false);
  if (currentPathNode >= path.size() || path[currentPathNode].denUID || path[currentPathNode].isInPipe)
    return isReached;
  const Vector3 way = path[currentPathNode].position - legControllerRef->internalFacingObj->Position();
  const bool isAtChest = Vector3{way.x, 0, way.z}.Length() <= legControllerRef->GetBerth();
  if (currentPathNode + 1 == path.size()) return isReached || (isAtChest && IsGoalRaised());

  // It cuts a corner where its whole body gets by. Else it has to go all the way, or it would hang on the corner.
  // The middle of a pipe hangs in the air, where nothing would be in the way.
  Vector3 next = path[currentPathNode + 1].position;
  next.y = std::min(next.y, path[currentPathNode].position.y) + verticalPathNodeOffset.y;
  if (HasRoomToWalkTo(next, nullptr)) return true;
  return isAtChest && (isReached || CleanCastToPosition(next, nullptr));
}

bool WalkController::IsFacingObject(Object& target) {
  static constexpr float facingDeadzone = 25;  // degrees
  const uint64_t frame = object->world.clock.frameNumber;
  if (lastFacingCheckFrame == frame && lastFacingObject == &target) return lastFacingCheckValue;
  if (request.isGroundPosition && finalPathTarget == &target && CleanCastToPosition(GoalPoint(), finalPathTarget) &&
      IsCloseToObject(target, false, true))
    return true;
  const Object& facing = *legControllerRef->internalFacingObj;
  const float yaw = AngleUtil::GetYFacingAngle(aiRef->GetBestPosForTarget(target), facing.Position());
  lastFacingCheckValue = std::abs(AngleUtil::AngleSubtract(yaw, facing.Rotation().Angles().y)) <= facingDeadzone;
  lastFacingCheckFrame = frame;
  lastFacingObject = &target;
  return lastFacingCheckValue;
}

/// Heads beside the trunk reach what the trunk passes. Turned towards it, the dog would swing them away again. A
/// place on the floor is for the whole dog, and so is each corner of its way.
bool WalkController::IsBeforeSideHead(Object& target) {
  const Ref<FaceController> face = object->Get<FaceController>();
  if (IsFollowingPath() || request.isGroundPosition || !face || face->GetNumberOfDogHeads() < 2) return false;
  const Object& chest = *legControllerRef->bodyFront;
  return Dot(aiRef->GetBestPosForTarget(target) - chest.Position(), chest.Rotation() * Vector3{-1, 0, 0}) > 0;
}

/// That of any head for a thing. For a place it is the middle of all: heads beside the trunk pass it on either side.
Vector3 WalkController::NearestMouth(Vector3 point) const {
  if (IsFollowingPath() || request.isGroundPosition) return aiRef->MiddleOfMouths();
  const Ref<FaceController> face = object->Get<FaceController>();
  Vector3 nearest = aiRef->MouthPosition();
  for (int head = 1; face && head < face->GetNumberOfDogHeads(); ++head)
    if (const Vector3 mouth = aiRef->MouthPosition(head); (mouth - point).Length() < (nearest - point).Length())
      nearest = mouth;
  return nearest;
}

float WalkController::GetReach() const {
  return request.getClose ? 0.1f : useSuperLooseTargetDistance ? 50 : useLooseTargetDistance ? 3 : 1.5f;
}

bool WalkController::IsCloseToObject(Object& target, bool ignoreY, bool groundPosCheck) {
  static constexpr float offsetTargetDistance = 1, tallDogAdjustedTargetDistance = 5;
  const Vector3 point = aiRef->GetBestPosForTarget(target), mouth = NearestMouth(point);
  if (request.targetReservableType != ReservableObjectType::NONE && finalPathTarget == &target) {
    // A bed is for the whole dog, not for its nose.
    const Vector3 left = (point - legControllerRef->internalFacingObj->Position()) * Vector3{1, 0, 1};
    return left.Length() <= std::max(legControllerRef->GetBerth(), 0.7f);
  }
  const Vector3 above{point.x, mouth.y, point.z};
  const bool isFlat = ignoreY || currentPathNode + 1 < path.size() || request.targetRoomUID ||
                      request.isGroundPosition || groundPosCheck;
  const Vector3 way = (isFlat ? above : point) - mouth;
  float reach = GetReach();
  if (!target.Get<Collider>()) return way.Length() <= reach;

  // A tall dog bends down to what lies at its feet.
  const bool isExact = isFlat || useLooseTargetDistance || useSuperLooseTargetDistance || request.getClose;
  if (!isExact && mouth.y > point.y && (above - mouth).Length() <= offsetTargetDistance)
    reach = tallDogAdjustedTargetDistance;
  const size_t count = RaycastUtil::GoodRaycastAllNonAlloc(object->world, mouth, way, reach, results);
  const Ref<MouthController> held = object->Get<MouthController>();
  faceCheckList = {object};
  if (held && held->GetCarriedObject()) faceCheckList.push_back(held->GetCarriedObject());
  const auto hit =
      RaycastUtil::GetClosestHitIgnoringObjects(std::span(results, count), mouth, faceCheckList, true, true);
  return hit && &hit->object->Root() == &target.Root() && (hit->point - mouth).Length() <= reach;
}

Vector3 WalkController::SightOrigin() const {
  const Vector3 facing = legControllerRef->internalFacingObj->Position();
  return ObjectUtil::GetStageHitpoint(object->world, facing).value_or(facing) + verticalPathNodeOffset;
}

bool WalkController::CleanCastToPosition(Vector3 position, const Ref<Object>& optionalObj,
                                         std::optional<Vector3> from) {
  if (!from) from = SightOrigin();
  const Vector3 way = position - *from;
  if (way == Vector3{}) return true;
  const size_t count = RaycastUtil::NavmeshPipeCastAllNonAlloc(object->world, *from, way, way.Length(), results);
  return std::ranges::all_of(std::span(results, count), [&](const Hit& hit) {
    const Object& root = hit.object->Root();
    if (&root == object || TightSpot::LetsThrough(*hit.object, *object)) return true;
    if (!optionalObj) return false;
    return request.usePointDirectly ? hit.object == optionalObj : &root == &optionalObj->Root();
  });
}

/// What lies on something or hangs has no floor of its own: the path ends beside it.
bool WalkController::IsGoalRaised() const {
  static constexpr float low = 0.5f;
  return !path.empty() && GoalPoint().y > path.back().position.y + low;
}

/// From a point just above the floor, or for a raised goal from the mouth of a dog that stands there.
bool WalkController::SeesGoal(Vector3 from) {
  const Vector3 mouth = from + Vector3{0, legControllerRef->GetMouthHeight(), 0};
  return CleanCastToPosition(GoalPoint(), finalPathTarget, from) ||
         (IsGoalRaised() && CleanCastToPosition(GoalPoint(), finalPathTarget, mouth));
}

/// In sight from the chest and along either flank. The flanks end short of the point, which may lie at a wall. A dog
/// that gets out of a tight spot takes no short cuts.
bool WalkController::HasRoomToWalkTo(Vector3 position, const Ref<Object>& optionalObj) {
  if (object->Get<TightSpot>()) return false;
  const Vector3 from = SightOrigin(), ahead = (position - from).Normalized();
  const float berth = legControllerRef->GetHeadBerth();
  const Vector3 aside = Cross(ahead, {0, 1, 0}) * berth;
  const auto IsFree = [&](Vector3 flank) {
    return CleanCastToPosition(from + flank, optionalObj, from) &&
           CleanCastToPosition(position - ahead * berth + flank, optionalObj, from + flank);
  };
  return CleanCastToPosition(position, optionalObj, from) && IsFree(aside) && IsFree(-aside);
}
