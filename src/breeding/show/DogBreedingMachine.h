#pragma once
#include "engine/scene/Template.h"

class Animator;
class Joint;
class Particles;

/// A dog as large as a house, which makes an egg fertile by bumping both parents against it. Its arms and ears are
/// bodies that joints drive. It waits below the floor until the show raises it.
class DogBreedingMachine : public Component {
 public:
  Ref<Object> leftArmAttachTransform, rightArmAttachTransform;  // in its paws; each hangs under an arm's body

  /// 0 is out of sight, 1 in its place.
  void SetRisen(float share);
  Vector3 GetStartingEggOffset() const { return startingEggOffset; }
  void SetVibrate(bool on);
  void StartGearMovement();
  void SetFastGears(bool on);

  /// Lifts its arms while the egg sinks into place; after the interlude they come down on it, three times.
  Routine SmashRoutine(Ref<Object> eggRef, Routine interlude);

  void Created() override;

 private:
  struct Arms {
    Quaternion left, right;
  };
  void AimArms(Arms from, Arms to, float share);
  Routine SwingRoutine(Arms from, Arms to, float seconds);
  void TurnEars(Vector3 angles);
  Routine EarFlapRoutine();

  Ref<Animator> animatorRef;
  std::string fastGearsBool = "fast", vibrateBool = "vibrate", movementStartBool = "movement";
  Ref<Joint> leftEarJoint, rightEarJoint, leftArmControlJoint, rightArmControlJoint;
  std::vector<Ref<Particles>> smashParticles;
  std::string windUpSound = "breedingMachine_windUp", smashSound = "breedingMachine_smash";
  Vector3 startingEggOffset{0, 19, 0}, startingOffset{0, -32, 0};
  Vector3 loweredEarRotation, raisedEarRotation{90, 0, 0};
  Vector3 raisedArmRotationLeft, raisedArmRotationRight;  // degrees, from how the arms are built
  Vector3 smashedArmRotationLeft, smashedArmRotationRight;
  FIELDS(leftArmAttachTransform, rightArmAttachTransform, animatorRef, fastGearsBool, vibrateBool, movementStartBool,
         leftEarJoint, rightEarJoint, leftArmControlJoint, rightArmControlJoint, smashParticles, windUpSound,
         smashSound, startingEggOffset, startingOffset, loweredEarRotation, raisedEarRotation, raisedArmRotationLeft,
         raisedArmRotationRight, smashedArmRotationLeft, smashedArmRotationRight)

  Vector3 startingPos;  // in the room
};
