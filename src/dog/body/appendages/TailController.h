#pragma once
#include "dog/body/appendages/TailStateStruct.h"
#include "dog/body/physics/JointChain.h"
#include "engine/scene/Object.h"

class DoggyBrain;
struct DeathBlast;

/// Shows the dog's mood with a tail: it wags for a content dog, hangs for one in great want, and otherwise rests. It
/// sits on the tail's model, whose joint it drives; nothing else moves the tail.
class TailController : public Component {
 public:
  enum class TailState { NEUTRAL, WAGGING, TUCKED };

  /// Holds the tail in a state, whatever the mood, until that is cleared.
  void SetTailStateOverride(TailState state);
  void ClearTailStateOverride() { tailStateOverrideActive = false; }
  TailState GetTailState() const { return tailStateOverrideActive ? tailStateOverride : currentTailState; }

  /// The dog dies: the tail comes off and is added to `dogParts`.
  void OnDie(const DeathBlast& blast, std::vector<Ref<Object>>& dogParts);

  void Begin() override;
  void EachFrame() override;
  void EachStep() override;

 private:
  void SetTailState(TailState state);
  void UpdateWagDrive();
  void ApplyWagDrive();
  void Swing();
  void Wag();

  // Angles in degrees, springs in N m a radian. Up is negative.
  float wagoutTimerMax = 1;              // seconds until a swing that is held up is given up
  float wagDriveHorizontalModMin = 0;    // spring to the side of a dog that is barely happy
  float wagDriveHorizontalModMax = 200;  // and of the happiest
  float wagHorizontalAngle = 45;         // of the next swing
  float wagAngleTolerance = 25, wagVertAngle = -45, wagDriveVertical = 10000, tuckedVertAngle = 45;
  FIELDS(wagoutTimerMax, wagDriveHorizontalModMin, wagDriveHorizontalModMax, wagHorizontalAngle, wagAngleTolerance,
         wagVertAngle, wagDriveVertical, tuckedVertAngle)

  TailState currentTailState = TailState::NEUTRAL, tailStateOverride = TailState::NEUTRAL;
  bool tailStateOverrideActive = false, isDead = false;
  float wagoutTimer = 0;
  float wagDriveHorizontalMod = 37, wagDriveHorizontal = 100;  // the spring to the side: wanted and in use
  TailStateStruct wagRequirements = TailStateStruct::ForAll(0.5f, 1, true);
  TailStateStruct tuckedRequirements = TailStateStruct::ForAll(0, 0.1f, false);
  JointDrive wagDriveX, wagDriveYZ, originalDriveX, originalDriveYZ;
  Ref<Joint> baseJoint;
  Ref<DoggyBrain> brainRef;
  JointChain chain;
};
