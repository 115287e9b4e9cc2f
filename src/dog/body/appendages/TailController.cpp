/*
 * Turns a dog's needs into a pose or a wag of its tail by setting the target and the drives of one
 * joint. Each frame the needs pick a state, unless an override holds one, and SetTailState
 * switches the joint over. Each physics step of a wag swings the target from side to side and
 * works out the wanted sideways spring, which the next frame puts into use through UpdateWagDrive.
 */
#include "dog/body/appendages/TailController.h"

#include "core/util/AngleUtil.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"

COMPONENT(TailController)

void TailController::Begin() {
  baseJoint = object->GetBelow<Joint>();
  const Ref<LegController> hub = object->GetAbove<LegController>();
  if (!baseJoint || !hub) return;
  brainRef = hub->object->Get<DoggyBrain>();
  hub->IgnoreTrunk(*object);
  chain.Add(object->GetAllBelow<Joint>());

  const JointSettings& joint = baseJoint->settings;
  originalDriveX = joint.angularXDrive;
  originalDriveYZ = joint.angularYZDrive;
  UpdateWagDrive();
  // Keeps the wag within the joint's limits: a low limit of -30 turns -45 into -30, and a side
  // limit of 30 turns 45 into 30. The side has to be cut here, while its angle is still positive,
  // as Swing flips the sign.
  wagVertAngle = std::max(wagVertAngle, joint.lowAngularXLimit.limit);
  wagHorizontalAngle = std::min(wagHorizontalAngle, joint.angularYLimit.limit);
}

void TailController::EachFrame() {
  if (isDead || !baseJoint || !brainRef || !brainRef->IsInitialized()) return;
  // Stands before the override check, so that a wag that is forced also gets its new spring.
  if (wagDriveHorizontalMod != wagDriveHorizontal) UpdateWagDrive();
  if (tailStateOverrideActive) return;
  SetTailState(wagRequirements.StateValid(*brainRef)      ? TailState::WAGGING
               : tuckedRequirements.StateValid(*brainRef) ? TailState::TUCKED
                                                          : TailState::NEUTRAL);
}

void TailController::UpdateWagDrive() {
  wagDriveX = baseJoint->settings.angularXDrive;
  wagDriveYZ = baseJoint->settings.angularYZDrive;
  wagDriveX.spring = wagDriveVertical;
  wagDriveYZ.spring = wagDriveHorizontal = wagDriveHorizontalMod;
  if (GetTailState() == TailState::WAGGING) ApplyWagDrive();
}

void TailController::ApplyWagDrive() {
  baseJoint->settings.angularXDrive = wagDriveX;
  baseJoint->settings.angularYZDrive = wagDriveYZ;
}

void TailController::SetTailStateOverride(TailState state) {
  tailStateOverride = state;
  tailStateOverrideActive = true;
  SetTailState(state);
}

void TailController::SetTailState(TailState state) {
  if (state == currentTailState || isDead || !baseJoint) return;
  JointSettings& joint = baseJoint->settings;
  joint.targetRotation = {};
  // The drives go back while currentTailState still names the state that is being left.
  if (currentTailState == TailState::WAGGING) {
    joint.angularXDrive = originalDriveX;
    joint.angularYZDrive = originalDriveYZ;
  }
  currentTailState = state;
  if (state == TailState::TUCKED) joint.targetRotation = Quaternion::FromAngles({tuckedVertAngle, 0, 0});
  if (state == TailState::WAGGING) {
    ApplyWagDrive();
    Swing();
  }
}

void TailController::EachStep() {
  if (!isDead && baseJoint) {
    if (GetTailState() == TailState::NEUTRAL) baseJoint->settings.targetRotation = {};
    if (GetTailState() == TailState::WAGGING) Wag();
  }
  chain.Repair();
}

/// Sends the tail to the one side, and keeps in mind the other one for the next swing.
void TailController::Swing() {
  baseJoint->settings.targetRotation = Quaternion::FromAngles({wagVertAngle, wagHorizontalAngle, 0});
  wagoutTimer = 0;
  wagHorizontalAngle = -wagHorizontalAngle;
}

/// A joint's target turns the body against the tail, so the tail goes to the side that is named after the next swing.
void TailController::Wag() {
  if (brainRef)
    wagDriveHorizontalMod = Mix(wagDriveHorizontalModMin, wagDriveHorizontalModMax,
                                wagRequirements.GetPercentValid(*brainRef, true, false, false, false, true));
  const Body& tail = *baseJoint->object->Get<Body>();
  // Swing has already flipped wagHorizontalAngle. After a target of 45 it holds -45, so with the
  // body at a yaw of 10 the tail is expected at -35. A tail at -50 is 15 degrees off, within the
  // tolerance of 25, and swings back.
  const float there = baseJoint->settings.connected->Rotation().Angles().y + wagHorizontalAngle;
  const float past = AngleUtil::AngleSubtract(tail.Rotation().Angles().y, there);
  if (std::abs(past) < wagAngleTolerance || wagoutTimer > wagoutTimerMax) Swing();
  else wagoutTimer += StepSeconds();
}

void TailController::OnDie(const DeathBlast& blast, std::vector<Ref<Object>>& dogParts) {
  // Has to come before isDead is set, since SetTailState does nothing for a dead dog. The exchange
  // ends a second call before it adds another part.
  SetTailState(TailState::NEUTRAL);
  if (std::exchange(isDead, true)) return;
  blast.Tear(baseJoint);
  dogParts.push_back(blast.Scatter("Dog Tail", {object}, object->GetBelow<MeshRenderer>()));
}
