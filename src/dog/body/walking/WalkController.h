#pragma once
#include "dog/actions/objects/ReservableObject.h"
#include "dog/body/walking/LegGroup.h"
#include "dog/body/walking/PathPosition.h"
#include "engine/scene/Object.h"

class BodyBuck;
class DogAI;
class LegController;
class MouthController;
class NodeAssociationController;
class TurnInPlace;
struct WalkCurves;
using TargetReachedCallback = Callback;

/// How a dog goes to a target, and what counts as being there.
struct WalkRequest {
  bool useLooseOffset = false;             // 3 metres from the mouth are near enough, not 1.5
  bool useSuperLooseFacingOffset = false;  // 50 metres
  bool getClose = false;                   // 0.1 metres
  bool isGroundPosition = false;           // the target is a point on the floor
  bool usePointDirectly = false;           // the target's own position counts, not the nearest point of it
  bool destroyTargetAfter = false;         // it was only made for this walk
  std::optional<uint64_t> targetRoomUID;   // anywhere in that room will do
  ReservableObjectType targetReservableType = ReservableObjectType::NONE;
};

/// Walks a dog to what it is told to walk to. Torque curves loop on every leg and on both trunk halves; the path comes
/// from the navigation and is followed corner by corner. It sits on the dog's root; the hub adds it, and calls
/// UpdateWalk in each physics step of a dog in walking mode:
///
///   walk->SetPathingTarget(bowl, [=] { ... });
///   hub->StartSimulatedWalk();
///
/// The callback tells that the dog is there, or that it gave up. Whoever gets it ends the walk by RemoveFacingTarget
/// and StopSimulatedWalk.
///
/// What becomes of a dog that gets nowhere, after so many seconds:
///   1    it bucks, if no foot is on the ground (CheckIsStuck)
///   2    it drops what it carries, unless the walk is for that (CheckIsStuck)
///   2.5  it steps aside and plans anew (UpdateDetour), after two of these the widest way (SetPathingTarget)
///   8    what holds it lets it through (Headway::IsHeld, TightSpot)
///   10   it bucks (CheckIsStuck)
///   18   it gives up, with a dog in its mouth sooner, for the player later (DogBehaviorBase::IsWalkHopeless)
/// After a few errands in vain it wants something else (FixationBase). When steps of a turn bring it no nearer, it
/// walks round instead (TurnInPlace::CountStepsInVain). In a gap it first plans its way out, and where it is shut in or
/// has starved for a minute, one through furniture (NavmeshHelper); a pipe that cannot let it out takes it back
/// (Pipe::IsHeldInOutlet).
class WalkController : public Component {
 public:
  // --- where to (WalkController.Targets.cpp), and whether it is there (WalkController.Arrival.cpp)

  /// Plans a path. False when there is none and the target cannot be seen either.
  bool SetPathingTarget(Ref<Object> target, TargetReachedCallback callback = {}, const WalkRequest& newRequest = {});
  /// Heads straight for something. A temporary target is removed with the next one.
  void SetFacingTarget(Ref<Object> newFacingObj, TargetReachedCallback callback = {}, bool useLooseOffset = false,
                       bool useSuperLooseFacingOffset = false, bool destroyTargetAfter = false);
  void RemoveFacingTarget();
  /// The dog counts as arrived where it is.
  void FinishPathPrematurely();
  /// The dog has met something. Another thing of the kind that it looks for will do.
  void OnObjectInFrontOfFace(Object& met);

  bool IsFollowingPath() const { return currentPathNode < path.size(); }
  /// Which then gives way.
  bool LeadsThroughFurniture() const { return !path.empty() && path.back().isBehindFurniture; }
  bool IsFacingObject(Object& target);
  bool IsCloseToObject(Object& target, bool ignoreY, bool groundPosCheck);
  /// Whether nothing that a dog has to walk around stands between the dog, or `from`, and a point.
  bool CleanCastToPosition(Vector3 position, const Ref<Object>& optionalObj, std::optional<Vector3> from = {});
  const std::vector<PathPosition>& GetPath() const { return path; }
  Ref<Object> GetFacingTarget() const { return facingTarget; }
  Ref<Object> GetPathingTarget() const { return finalPathTarget; }

  // --- the gait (WalkController.cpp)

  void UpdateWalk(bool debugWalk);
  /// In each physics step of a dog that does not walk.
  void ResetLimbsAngularDrag();
  /// Makes the gait groups from the walk genome's curves, once the hub has its legs.
  void UpdateWalkingCurves(const WalkCurves& curves);
  /// The gait is raising this leg, so its foot must not be pressed down.
  bool IsLegMovingUp(Object& leg) const;
  /// It walks without any path, straight on or towards what it faces.
  void SetTrainingMode() { trainingMode = true; }
  /// One physics step of a push towards what a dog faces that may not turn on the spot. Poses hold it off.
  void UpdateFacing();
  void IgnoreFacing() { applyFacingTorque = false; }
  void RestoreFacing() { applyFacingTorque = true; }

  bool turningEnabled = true;     // it may turn on the spot
  bool groundedWalkReqs = false;  // legs wait for their feet when they change direction, not when a cycle starts
  float walkDrag = 0;             // angular drag of moving legs

  void Created() override;

 private:
  // the gait
  void WalkWithTurn();
  void TurnToTarget(bool isUpright);
  bool CanOnlyHop() const;
  void Hop();
  void MoveGroup(LegGroup& group, bool isLeg);
  void CheckIsStuck();

  // keeping clear and getting free
  void Steer();
  float GiveWayToDogs(Vector3 way) const;
  bool UpdateDetour();
  std::optional<Vector3> FindDetour();
  bool MeetsSomething(Vector3 way) const;

  // paths and arrival
  static constexpr Vector3 verticalPathNodeOffset{0, 0.2f, 0};  // sight lines run above the floor
  bool IsDenGone() const;
  bool HasSomewhereToGo();
  void EndWalk();
  void OnWalkEnded();
  void ClearPath();
  void CallCallback();
  void SetFacingPoint(Vector3 point);
  void WalkToNode(size_t node);
  void PathNodeReachedCallback();
  void CheckCallback();
  void CheckPathReverse();
  void ReplanPath();
  Routine ReplanRoutine();
  void PlanAgain();
  void UpdateFinalPathPosition();
  bool IsInPositionForTarget(Object& target);
  bool HasRoomToWalkTo(Vector3 position, const Ref<Object>& optionalObj);
  Vector3 SightOrigin() const;
  Vector3 GoalPoint() const;
  bool IsGoalRaised() const;
  bool SeesGoal(Vector3 from);
  float GetReach() const;
  bool IsBeforeSideHead(Object& target);
  Vector3 NearestMouth(Vector3 point) const;
  void DestroyFacingObject();

  Ref<LegController> legControllerRef;
  Ref<DogAI> aiRef;
  Ref<NodeAssociationController> nodeRef;
  Ref<TurnInPlace> turnRef;

  std::vector<LegGroup> walkingGroups, walkingGroupsBody;
  bool trainingMode = false, isInPipe = false, isLetThrough = false, isDesperate = false;
  bool applyFacingTorque = true;
  float incorrectFacingTime = 0, timeBetweenHops = 0;
  Vector3 lastNewPos;
  float timeNearCurrentPos = 0, timeWithoutFooting = 0;
  Vector3 lastHeadwayPos;
  float timeWithoutHeadway = 0;
  std::optional<float> detourTimeLeft;
  int detours = 0;  // during this walk

  Ref<Object> facingTarget;  // what it walks to now: a corner of the path, or the target itself
  TargetReachedCallback currentCallback;
  bool useLooseTargetDistance = false, useSuperLooseTargetDistance = false;
  std::optional<uint64_t> lastFacingCheckFrame;
  bool lastFacingCheckValue = false;
  Ref<Object> lastFacingObject;

  std::vector<PathPosition> path;
  size_t currentPathNode = 0;  // past the end: it heads for the target itself
  Ref<Object> finalPathTarget;
  Vector3 finalPathPos, plannedFor;  // where the target is, and where it was when the path was planned
  TargetReachedCallback finalPathCallback;
  WalkRequest request;                          // of this walk, or of the last one
  std::optional<Running> currentReplanRoutine;  // stays set after a replan, until the walk ends

  Ref<Object> facingObjectToDestroy;
  std::vector<Ref<Object>> targetObjectsToDestroyOnFinish;
  std::vector<Ref<Object>> faceCheckList;
};
