#include "dog/body/walking/LegGroup.h"

#include "core/util/CurveUtil.h"
#include "dog/body/hub/ObjectStatusUtil.h"
#include "dog/body/legs/Limb.h"
#include "engine/base/Log.h"

float AnimationState::GetLength() const {
  return std::max({torque[0].Length(), torque[1].Length(), torque[2].Length()});
}

void LegGroup::Initialize() {
  for (const Ref<Object>& leg : legs)
    if (const Ref<Limb> limb = leg->Get<Limb>()) limbs.push_back(limb);
  for (AnimationState& state : animationStates) {
    for (Curve& curve : state.torque) curve.loops = loopMovement;
    Rearm(state);
  }
}

bool LegGroup::CheckAllGrounded() const {
  return std::ranges::all_of(groundedRequirements, [](const Ref<Object>& part) {
    return part && ObjectStatusUtil::CheckObjectGrounded(*part, 0.01f, part->Root().LocalPose().scale.x);
  });
}

void LegGroup::CheckRequirements() {
  if (!IsWaiting()) return;
  const bool isFirst = groundedRequirementsMode == GroundedMode::OnZDirSwitch && !Current().lastZDir;
  Current().isGrounded = isFirst || CheckAllGrounded();
}

Vector3 LegGroup::EvaluationRotation(float step) {
  if (timeActive < initialOffset || IsWaiting()) {
    ResetLimbsAngularDrag();
    return {};
  }
  SetLimbsAngularDrag(inMotionAngularDrag);
  AnimationState& state = Current();
  const float now = timeActive - initialOffset;
  const auto Average = [&](const Curve& curve) { return CurveUtil::EvaluateAverage(curve, now, now - step); };
  const Vector3 torque =
      Vector3{Average(state.torque[0]), Average(state.torque[1]), Average(state.torque[2])} * state.rotMod;
  state.currZDir = torque.z;
  // A leg that swings down again without its foot on the ground loses its torque until it stands.
  const bool isTurningDown = state.lastZDir && *state.lastZDir < 0 && torque.z > 0;
  if (groundedRequirementsMode == GroundedMode::OnZDirSwitch && isTurningDown && !CheckAllGrounded())
    state.isGrounded = false;
  state.lastZDir = torque.z;
  return IsWaiting() ? Vector3{} : torque;
}

/// A cycle that waits for the ground is not replaced by the next one, but its time runs on.
void LegGroup::AddActiveTime(float seconds) {
  const float last = timeActive;
  timeActive += seconds;
  const float length = Current().GetLength();
  if ((IsWaiting() && timeActive >= initialOffset) || length == 0 || !loopMovement) return;
  // Steps don't add up to a cycle exactly. Without some slack the groups would need different numbers of steps for it
  // and lose their rhythm.
  const auto Cycles = [&](float time) { return int((time - initialOffset) / length + 1e-4f); };
  if (Cycles(timeActive) != Cycles(last)) AdvanceState();
}

void LegGroup::AdvanceState() {
  timeActive = initialOffset;
  Current().hasPlayed = true;
  Rearm(Current());
  for (size_t tries = 0; tries < animationStates.size(); ++tries) {
    currentStateIndex = (currentStateIndex + 1) % animationStates.size();
    if (Current().repeat || !Current().hasPlayed) return;
  }
  Log::Error("Infinite loop of unplayable animation states.");
}

void LegGroup::Reset() {
  ResetLimbsAngularDrag();
  if (timeActive == 0) return;
  timeActive = 0;
  currentStateIndex = 0;
  for (AnimationState& state : animationStates) {
    state.hasPlayed = false;
    Rearm(state);
  }
}

void LegGroup::SetLimbsAngularDrag(float drag) {
  if (drag == currentAngularDrag) return;
  currentAngularDrag = drag;
  for (const Ref<Limb>& limb : limbs)
    if (limb) limb->SetLimbAngularDrag(drag);
}
