#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Ref.h"

class Limb;
class Object;

/// When a group's legs have to stand before they are driven.
enum class GroundedMode { OnCycleStart = 1, OnZDirSwitch = 2 };

/// One animation of a group: torques over time, about the own axes of what it drives.
struct AnimationState {
  std::array<Curve, 3> torque;  // about x, y and z; a curve without keys gives none
  Vector3 rotMod{1, 1, 1};
  bool repeat = true;  // it may play again
  bool hasPlayed = false;
  bool isGrounded = false;        // what had to stand stood, in this cycle
  float currZDir = 0;             // the torque about z now; a negative one lifts a leg
  std::optional<float> lastZDir;  // and the one before

  float GetLength() const;
};

/// Legs, or a trunk half, that a gait drives together: a cycle of torques that starts at the group's own moment, so
/// that each leg keeps its place in the rhythm.
///
/// In each step of a walk: CheckRequirements, EvaluationRotation for the torque, AddActiveTime.
class LegGroup {
 public:
  std::vector<Ref<Object>> legs;
  std::vector<Ref<Object>> groundedRequirements;  // no torque until these stand
  GroundedMode groundedRequirementsMode = GroundedMode::OnCycleStart;
  bool loopMovement = true;
  float initialOffset = 0;                      // seconds until its first cycle begins
  float inMotionAngularDrag = 0;                // of the legs while they are driven
  std::vector<AnimationState> animationStates;  // played one after the other, then from the start

  /// When all of the above is set.
  void Initialize();

  void CheckRequirements();
  Vector3 EvaluationRotation(float step);
  void AddActiveTime(float seconds);
  /// Back to the start of the first cycle.
  void Reset();

  bool IsMovingUp() const { return Current().currZDir < 0; }
  void ResetLimbsAngularDrag() { SetLimbsAngularDrag(0); }

 private:
  const AnimationState& Current() const { return animationStates[currentStateIndex]; }
  AnimationState& Current() { return animationStates[currentStateIndex]; }
  bool IsWaiting() const { return !groundedRequirements.empty() && !Current().isGrounded; }
  void Rearm(AnimationState& state) { state.isGrounded = groundedRequirements.empty(); }
  void AdvanceState();
  bool CheckAllGrounded() const;
  void SetLimbsAngularDrag(float drag);

  std::vector<Ref<Limb>> limbs;
  size_t currentStateIndex = 0;
  float timeActive = 0;  // since the walk began or, later, since this cycle did
  float currentAngularDrag = 0;
};
