#pragma once
#include "engine/physics/Joint.h"
#include "engine/scene/Object.h"

class DogAI;
class LegController;
class Limb;
class NodeAssociationController;
class SmartMotion;
using TurnFinishedCallback = Callback;

/// Turns a dog on the spot, step by step until it faces its target. It sits on the dog's root; the hub adds it.
///
/// A planted turn straps the feet of one trunk half to a plank that turns on the ground, while the legs of the other
/// half kick. A large turn twists both halves towards the target while the dog walks on; it serves for far targets and
/// small errors, and wherever feet cannot be planted.
class TurnInPlace : public Component {
 public:
  /// Ignored while the dog is turning. It also counts as turning after it has come to face its target, until
  /// RequestStop.
  void RequestTurn(Ref<Object> target, TurnFinishedCallback callback = {});
  void RequestTurn(float yaw, TurnFinishedCallback callback = {});
  /// Without `forceDone` a planted turn only begins its next step.
  void RequestStop(bool forceDone) { StopTurn(forceDone); }
  bool IsTurning() const { return isTurning; }
  bool IsDoingPlantedTurn() const { return bool(turnstyle); }
  bool ShouldBeDoingPlantedTurn(Ref<Object> facingTarget) const;
  /// For a moment after a dog was put elsewhere its feet must not be pinned.
  void LockPlantedTurnsFromTeleport() { turnLockCurrent = 0.25f; }

  void Created() override;
  void EachStep() override;
  void Removed() override;

 private:
  void StartTurn();
  void StopTurn(bool forceDone);
  void StopMotions();
  void LargeTurn();
  void CountStepsInVain(float error);

  void RequestPlantedTurn(float angle);
  void CheckPlants();
  void StrapFeetToPlank();
  void PlantedTurnMotion();
  void RotateTurnstyle();
  void CleanupPlantedTurn(bool forceDone);
  bool IsSideBlocked(float side) const;

  Ref<SmartMotion> AddMotion(Object& part, bool isLeg);
  float YawOf(const Object& segment) const;
  float YawTowards(Vector3 point) const;

  Ref<LegController> controllerRef;
  Ref<DogAI> aiRef;

  TurnFinishedCallback currentCallback;
  bool isTurning = false, isLeaving = false;
  float turnTargetAngle = 0;
  Ref<Object> targetToFace;
  int currentTurnCount = 0;

  // whether it comes any nearer
  float lastTargetAngle = 0, leastError = 180;  // degrees
  int stepsInVain = 0;
  bool isWalkingRound = false;

  float turnLockCurrent = 0;
  std::vector<Ref<SmartMotion>> currentMotions;
  bool hasRestoreMod = false;  // the hub's, for a large turn

  // the plank and who is on it
  Ref<Object> turnstyle;
  Ref<Joint> turnstyleJoint;
  float targetTurnstyleY = 0, currentTurnstyleY = 0;
  std::vector<Ref<Joint>> turnstyleJoints;
  std::vector<Ref<Limb>> plantedLegs;
  std::vector<Ref<Object>> bouncingLegs;
  bool backLegsPlanted = false, waitingForPlants = false;
  float currentWaitTime = 0;
};
