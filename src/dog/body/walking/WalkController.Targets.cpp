// Where a dog walks: from corner to corner of a path, then to the target itself.
#include "dog/body/walking/WalkController.h"
#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/TurnInPlace.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/senses/DogState.h"
#include "engine/scene/World.h"
#include "home/construction/NodeAssociationController.h"

/// A dog that has arrived can lose sight of its target, step back to the last corner and arrive again.
static TargetReachedCallback Once(TargetReachedCallback callback) {
  if (!callback) return nullptr;
  return [due = std::make_shared<TargetReachedCallback>(std::move(callback))] {
    if (const TargetReachedCallback call = std::exchange(*due, nullptr)) call();
  };
}

// --- a new target

bool WalkController::SetPathingTarget(Ref<Object> target, TargetReachedCallback callback,
                                      const WalkRequest& newRequest) {
  if (!target) return false;
  detourTimeLeft.reset();
  if (newRequest.destroyTargetAfter && !std::ranges::count(targetObjectsToDestroyOnFinish, target))
    targetObjectsToDestroyOnFinish.push_back(target);
  if (nodeRef->IsInPipe()) {
    finalPathTarget = target;
    finalPathCallback = Once(std::move(callback));
    request = newRequest;
    ReplanPath();
    return true;
  }
  path = nodeRef->GetPathToTarget(target, newRequest.usePointDirectly, detours > 1);
  if (!path.empty()) {
    request = newRequest;
    finalPathTarget = target;
    finalPathCallback = Once(std::move(callback));
    UpdateFinalPathPosition();
    plannedFor = finalPathPos;
    WalkToNode(path.size() > 1 ? 1 : 0);  // the first corner is where the dog stands
    return true;
  }
  if (aiRef->CanRaycastToObject(*target)) {
    SetFacingTarget(target, std::move(callback));
    return true;
  }
  legControllerRef->StopSimulatedWalk();
  ClearPath();
  facingTarget = nullptr;
  aiRef->ForceInterruptBehavior();
  if (callback) callback();
  return false;
}

void WalkController::SetFacingTarget(Ref<Object> newFacingObj, TargetReachedCallback callback, bool useLooseOffset,
                                     bool useSuperLooseFacingOffset, bool destroyTargetAfter) {
  const bool isFinal = finalPathTarget && newFacingObj == finalPathTarget;
  useLooseTargetDistance = isFinal ? request.useLooseOffset : useLooseOffset;
  useSuperLooseTargetDistance = isFinal ? request.useSuperLooseFacingOffset : useSuperLooseFacingOffset;
  if (destroyTargetAfter) {
    DestroyFacingObject();
    facingObjectToDestroy = newFacingObj;
  }
  facingTarget = aiRef->GetBestPosTransformForTarget(*newFacingObj);
  if (!facingTarget) {
    const Ref<Body> body = newFacingObj->GetBelow<Body>();
    facingTarget = body ? Ref<Object>(body->object) : newFacingObj;
  }
  if (const Ref<FaceController> face = object->Get<FaceController>()) face->FocusOnTarget(facingTarget);
  if (!callback) return;
  if (currentCallback) {
    Log::Error("Double-setting callback.");
    CallCallback();
  }
  currentCallback = std::move(callback);
}

void WalkController::SetFacingPoint(Vector3 point) {
  currentCallback = nullptr;
  const Ref<Object> temporary = object->world.Make("TempFacingTarget (FacingPoint) " + object->name);
  temporary->SetPosition(point);
  SetFacingTarget(
      temporary, [this] { PathNodeReachedCallback(); }, false, false, true);
  // It looks ahead, not down at the floor: a heavy head would rest its chin there.
  static constexpr float chestHeight = 0.6f;  // as a share of the mouth's
  const Ref<Object> view = object->world.Make("View", temporary);
  view->SetPosition(point + Vector3{0, chestHeight * legControllerRef->GetMouthHeight(), 0});
  if (const Ref<FaceController> face = object->Get<FaceController>()) face->FocusOnTarget(view);
}

void WalkController::WalkToNode(size_t node) {
  currentPathNode = node;
  SetFacingPoint(path[node].position);
}

/// Where the target is now.
void WalkController::UpdateFinalPathPosition() {
  Object& target = *finalPathTarget;
  if (request.usePointDirectly) {
    finalPathPos = target.Position();
    return;
  }
  const TransformAndPos best = aiRef->GetBestTransformAndPosForTarget(target, true, 0);
  if (best.transform) {
    finalPathPos = best.closestPosition;
    return;
  }
  const Ref<InteractableBase> interactable = target.Get<InteractableBase>();
  const Vector3 start = interactable ? interactable->GetInteractionPoint() : ObjectUtil::GetObjCenter(&target);
  const Vector3 floor = ObjectUtil::GetStageHitpoint(object->world, start).value_or(start);
  const bool isOnFloor = CleanCastToPosition(floor + verticalPathNodeOffset, finalPathTarget, start);
  finalPathPos = isOnFloor ? floor : start;
}

Vector3 WalkController::GoalPoint() const {
  return finalPathPos + (request.isGroundPosition ? verticalPathNodeOffset : Vector3{});
}

void WalkController::OnObjectInFrontOfFace(Object& met) {
  if (aiRef->IsObeying()) return;  // the player has said which one
  Object& root = met.Root();
  if (!finalPathTarget || root.tag.empty() || root.tag == "Untagged" || root.tag == Tags::DOG) return;
  const Ref<DogBehaviorBase> behavior = aiRef->GetCurrentBehavior();
  const bool isWelcome = behavior && behavior->retargetingStrategy == RetargetStrategy::SAME_TAG_OR_NEW_TAGS &&
                         std::ranges::count(behavior->additionalRetargetingTags, Tags::GetTagsEnumFromTag(root.tag));
  if (root.tag != finalPathTarget->tag && !isWelcome) return;
  if (behavior && !behavior->TargetConditionsMet(root)) return;
  finalPathTarget = &root;
  aiRef->SetTargetObject(&root);
  FinishPathPrematurely();
}

// --- along the path

void WalkController::PathNodeReachedCallback() {
  if (IsFollowingPath() && path[currentPathNode].denUID) {
    const PathPosition& node = path[currentPathNode];
    const Ref<Object> den = ObjectRegistration::registryRef->GetPlaceableObjectForUID(*node.denUID);
    if (node.exteriorNode && !den) return aiRef->ForceInterruptBehavior();
    const Ref<DogDenController> dens = object->GetOrAdd<DogDenController>();
    if (node.exteriorNode) dens->EnterDen(den);
    else dens->ExitDen();
  }
  ++currentPathNode;
  if (IsFollowingPath()) return WalkToNode(currentPathNode);
  if (!finalPathTarget) return aiRef->ForceInterruptBehavior();
  UpdateFinalPathPosition();
  SetFacingTarget(finalPathTarget, finalPathCallback);
}

/// Whether the dog is where it heads for, and may turn to the next corner or is done.
void WalkController::CheckCallback() {
  if (!currentCallback) return;
  if (!facingTarget) return CallCallback();
  const bool isAtLast = finalPathTarget && &facingTarget->Root() == &finalPathTarget->Root();
  if (IsInPositionForTarget(*facingTarget)) {
    if (isAtLast && IsFollowingPath()) ++currentPathNode;
    return CallCallback();
  }
  if (request.targetRoomUID) {
    const Ref<BoundingBoxComponent> box = object->GetOrAdd<BoundingBoxComponent>();
    if (box->GetRoomUID(true) == request.targetRoomUID) FinishPathPrematurely();
    return;
  }
  if (!finalPathTarget) return;
  if (request.isGroundPosition && IsCloseToObject(finalPathTarget->Root(), true, false)) return FinishPathPrematurely();
  const Ref<InteractableBase> interactable = finalPathTarget->Root().Get<InteractableBase>();
  const bool hasOwnPoint = interactable && interactable->HasCustomInteractionPoint();
  const Ref<DogState> senses = object->Get<DogState>();
  const bool isTouching = senses && senses->GetObjectInFrontOfFace() == &finalPathTarget->Root();
  // Whoever has come as near to a thing's own point as the way leads makes do with the side that is there.
  if (isTouching && (!hasOwnPoint || (isAtLast && !IsFollowingPath()))) return FinishPathPrematurely();
  if (isAtLast) return;
  Vector3 goal = GoalPoint();
  if (IsGoalRaised()) goal.y = path.back().position.y + verticalPathNodeOffset.y;
  // A thing that is used at one point of it stands in the way of whoever comes from behind.
  if (IsFollowingPath() && HasRoomToWalkTo(goal, hasOwnPoint ? nullptr : finalPathTarget)) {
    currentPathNode = path.size();  // all other corners can be skipped
    return CallCallback();
  }
  if (hasOwnPoint) return;
  if (IsFacingObject(*finalPathTarget) && IsCloseToObject(*finalPathTarget, false, false)) FinishPathPrematurely();
}

/// Plans again when the target has moved out of sight of the path's end, and steps back to the last corner when the
/// dog has lost sight of the next one.
void WalkController::CheckPathReverse() {
  if (path.empty() || !facingTarget) return;
  const PathPosition& last = path.back();
  const bool hasMoved = (finalPathPos - plannedFor).Length() > 1;
  if ((!currentReplanRoutine || (!*currentReplanRoutine && hasMoved)) && !last.denUID &&
      !SeesGoal(last.position + verticalPathNodeOffset))
    return ReplanPath();
  if (LeadsThroughFurniture()) return;
  if (IsFollowingPath()) {
    if (CleanCastToPosition(facingTarget->Position() + verticalPathNodeOffset, facingTarget)) return;
    if (currentPathNode == 0) return EndWalk();
    return WalkToNode(currentPathNode - 1);
  }
  if (SeesGoal(SightOrigin())) return;
  if (currentPathNode < 2) return EndWalk();
  WalkToNode(path.size() - 1);
}

void WalkController::ReplanPath() {
  if (currentReplanRoutine) currentReplanRoutine->Stop();
  const Running replanning = Run(ReplanRoutine());
  if (replanning || facingTarget) currentReplanRoutine = replanning;
}

Routine WalkController::ReplanRoutine() {
  while (nodeRef->IsInPipe()) co_await Seconds(0.25f);
  PlanAgain();
  currentReplanRoutine.reset();
}

void WalkController::PlanAgain() {
  currentCallback = nullptr;
  WalkRequest same = request;
  same.destroyTargetAfter = false;  // it is listed already
  SetPathingTarget(finalPathTarget, finalPathCallback, same);
}

// --- the end of a walk

/// The next den on the way was taken away. Later ones may still come back.
bool WalkController::IsDenGone() const {
  const auto den = std::ranges::find_if(path, [](const PathPosition& node) { return node.denUID.has_value(); });
  return den != path.end() && !ObjectRegistration::registryRef->GetPlaceableObjectForUID(*den->denUID);
}

bool WalkController::HasSomewhereToGo() {
  if (finalPathTarget) UpdateFinalPathPosition();
  return !path.empty() || currentReplanRoutine ||
         (finalPathTarget && CleanCastToPosition(GoalPoint(), finalPathTarget));
}

/// Nothing is left to walk to. Walking mode goes off first, or it would end whatever the dog does next.
void WalkController::EndWalk() {
  legControllerRef->StopSimulatedWalk();
  OnWalkEnded();
  aiRef->ForceInterruptBehavior();
}

void WalkController::OnWalkEnded() {
  lastFacingObject = nullptr;
  lastFacingCheckFrame.reset();
  if (IsFollowingPath()) currentCallback = finalPathCallback;
  ClearPath();
  for (LegGroup& group : walkingGroups) group.Reset();
  for (LegGroup& group : walkingGroupsBody) group.Reset();
  CallCallback();
}

void WalkController::ClearPath() {
  if (currentReplanRoutine) currentReplanRoutine->Stop();
  currentReplanRoutine.reset();
  path.clear();
  detourTimeLeft.reset();
  timeWithoutHeadway = 0;
  detours = 0;
  currentPathNode = 0;
  finalPathTarget = nullptr;
  finalPathCallback = nullptr;
  finalPathPos = {};
  request.targetRoomUID.reset();
  request.targetReservableType = ReservableObjectType::NONE;
  for (const Ref<Object>& target : targetObjectsToDestroyOnFinish)
    if (target) target->Remove();
  targetObjectsToDestroyOnFinish.clear();
  DestroyFacingObject();
}

void WalkController::DestroyFacingObject() {
  if (const Ref<FaceController> face = object->Get<FaceController>()) face->StopFocus();
  if (facingObjectToDestroy) facingObjectToDestroy->Remove();
  facingObjectToDestroy = nullptr;
}

void WalkController::RemoveFacingTarget() {
  useLooseTargetDistance = request.useLooseOffset = false;
  turnRef->RequestStop(true);
  facingTarget = nullptr;
  OnWalkEnded();
}

void WalkController::FinishPathPrematurely() {
  currentPathNode = path.size();
  if (finalPathCallback) currentCallback = finalPathCallback;
  CallCallback();
}

void WalkController::CallCallback() {
  if (const TargetReachedCallback callback = std::exchange(currentCallback, nullptr)) callback();
}
