#pragma once
#include "dog/body/appendages/TailStateStruct.h"
#include "dog/body/physics/JointChain.h"
#include "engine/scene/Object.h"

class DoggyBrain;
class LegController;
class MouthController;
class WingBeat;

/// Moves one wing and shows the dog's mood with it: an angry dog flares its wings, a very happy one flutters. It sits
/// on the wing's model and eases the target of its joint from pose to pose. Strokes lift the dog.
class WingController : public Component {
 public:
  enum class WingState { TUCKED, EXTENDED, FLAP, FLUTTER, INTIMIDATE, LOCKED };

  /// Flapping and locked wings stay so until the next call; all else gives way to the mood. `force` begins the state
  /// anew when the wing is in it already.
  void SetWingState(WingState state, bool force = false);
  WingState GetWingState() const { return currentWingState; }

  bool isLeftWing = true;

  void Begin() override;
  void EachFrame() override;
  void EachStep() override;

 private:
  /// A turn from one pose to another within some time, gently at both ends.
  struct Move {
    Quaternion from;
    float time = 0;
  };
  void Ease(Move& move, Quaternion to, float duration);
  void Tuck() { Ease(tuck, TuckedPose(), tuckTime); }
  void Extend() { Ease(extend, {}, extendTime); }
  void Flare();
  Quaternion TuckedPose() const;

  Routine FlapRoutine(bool flutter);
  void Lift(bool flutter);

  Vector3 tuckAdjust;  // degrees; on top of the tucked pose, mirrored for a right wing
  Vector3 tuckedRotLeft{329.2f, 37.4f, 258.2f}, tuckedRotRight{30.8f, 322.6f, 258.2f};
  Quaternion flapDownRotLeft{-0.16f, -0.45f, -0.2f, 0.641f}, flapDownRotRight{0.16f, 0.45f, -0.2f, 0.641f};
  float flapDrag = 25;                                              // against the spin of the chest while it flaps
  float flapForce = 1250, flutterMultiplier = 0.35f;                // N, for a dog of standard weight
  float tuckTime = 0.5f, extendTime = 0.15f, flapDownTime = 0.25f;  // seconds
  FIELDS(isLeftWing, tuckAdjust, tuckedRotLeft, tuckedRotRight, flapDownRotLeft, flapDownRotRight, flapDrag, flapForce,
         flutterMultiplier, tuckTime, extendTime, flapDownTime)

  WingState currentWingState = WingState::TUCKED;
  TailStateStruct flutterRequirements = TailStateStruct::ForAll(0.8f, 1, true);
  Move tuck, extend;
  Running currentFlapRoutine;
  Ref<Joint> jointDrive;
  Ref<Body> bodyFrontRB;
  Ref<DoggyBrain> brainRef;
  Ref<MouthController> mouthRef;
  Ref<LegController> controllerRef;
  Ref<WingBeat> beat;  // tells how long strokes last
  JointChain chain;
};
