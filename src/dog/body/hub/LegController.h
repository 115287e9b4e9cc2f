#pragma once
#include <vector>

#include "dog/body/hub/DeathBlast.h"
#include "dog/body/walking/WalkingGroup.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "engine/scene/Template.h"

class BodyBuck;
class InputSimulator;
class Limb;
class RotationRestore;
class Stabilizer;
class TurnInPlace;
class WalkController;
enum class Key;

/// Two legs at the same place along the body. Either may be missing.
struct LegPair {
  Ref<Object> leftLeg, rightLeg;
  FIELDS(leftLeg, rightLeg)
};

/// One leg. `leg` is its upper part, the second child of the holder; that is what everybody calls "the leg".
struct LegStructure {
  Ref<Object> leg, foot, legHolder;
  Ref<Object> attachedBody;  // the body segment that it hangs from
  Ref<Limb> limb;
  Ref<Stabilizer> stabilizer;
  Ref<RotationRestore> restore;
  int parallelStructureIndex = -1;  // the other leg of the pair
  bool isGrounded = false;
  uint64_t groundedCacheFrame = ~uint64_t(0);
};

/// How a torque fades when it drives a leg towards the limits of its hip.
enum class TorqueDamping {
  None,
  RoomLeft,       // by the room between the target and the limit
  AbsoluteLimit,  // by the limit's own angle
};

/// What happens to a torque on its way to the body.
struct TorqueUse {
  bool applyLimbCompensation = false;  // strong legs lend weak ones some strength
  bool modifyLegStrength = false;      // it tires the legs
  bool restoreTension = false;         // the leg counts as moved and tightens again
  bool rawTorque = false;              // none of the rules about legs apply
  TorqueDamping damping = TorqueDamping::None;
  bool dampX = true, dampY = true, dampZ = true;
};

/// Why the waist is loose.
enum class LooseAbsLock { LEG_TENSION, THROWING_OBJECT, GRABBED, SITTING };

/// The hub of a dog's body, on its root.
///
/// A dog moves by torques alone. Whoever wants to move it asks here for a torque on one part, along that part's own
/// axes. The hub weighs it by the dog's size, the strength of its legs and the legs that are missing, sums up what is
/// asked for each part and applies the sums once in each physics step. It caps them; a torque that is put
/// straight on a part's Body is not capped.
///
/// The head points to -x, the right side to +z: x is roll, y is yaw, z is pitch.
class LegController : public Component {
 public:
  /// After all who ask for torques in a step, so that theirs act in the same one.
  static constexpr int order = 10;

  // --- the dog's parts, named by its template

  Ref<Object> bodyFront, bodyBack;  // the two halves of the trunk, joined at the waist
  Ref<Object> internalFacingObj;    // what faces where the dog faces
  Ref<Object> mouth, butt;
  // Slippery shapes on either half, which a dog may lack. One between the legs keeps things from getting wedged there;
  // one around the body lets the dog slide past corners and other dogs.
  Ref<Object> collisionHelperFront, collisionHelperBack, collisionHelperFrontBody, collisionHelperBackBody;
  std::vector<LegPair> legPairs;  // front pairs from the foremost backwards, then back pairs from the rearmost forwards
  std::string footName = "foot";

  // --- numbers that the template may set

  float rightWalkStartOffset = 0, rightWalkEndOffset = 0;  // shares of the cycle: rear and front legs of a side
  float leftWalkStartOffset = 0, leftWalkEndOffset = 0;
  Vector3 leftLegWalkModifier, rightLegWalkModifier;              // factors of the walk's torques
  float walkForwardLoopTime = 1;                                  // seconds that the cycle takes at scale 1
  float maxLegAngularVelocity = 25, maxBodyAngularVelocity = 15;  // radians a second
  float legAngularDrag = 0, bodyAngularDrag = 0;
  float legMaxTorque = 750, bodyMaxTorque = 1000;  // N m at scale 1; the most that the hub gives a part in one step
  float legWeight = 3, bodyFrontWeight = 5, bodyBackWeight = 7.5f;
  float frontLegGirth = 0, backLegGirth = 0;  // how much thicker than modelled; thick legs are stronger
  // Shares of either half's size.
  Vector3 bodyFrontCenterOfMassOffset{-0.1f, -0.45f, 0}, bodyBackCenterOfMassOffset{0.25f, -0.35f, 0};
  float defaultDogWeight = 38.85f;
  float maxXRot = 45, maxZRot = 45;  // a front half that is tilted further lies

  // --- set-up, in this order: after the template is made, after the legs have their size, when the mind is ready

  void PreInitialize();
  void Initialize();
  void PostInitialize();

  /// Lets a part that was added to the dog pass through its trunk. All that are there at set-up do so by themselves.
  void IgnoreTrunk(Object& part) const;

  // --- torques

  /// On a leg.
  void TorqueLeg(Object& leg, Vector3 torque, const TorqueUse& use);
  /// On a trunk half, a foot, or any other part.
  void TorqueBody(Object& part, Vector3 torque, const TorqueUse& use);

  // --- what stands on the ground; each leg is looked at once a frame

  bool IsLegGrounded(Object& leg);
  bool AnyLegGrounded();
  bool AllLegsGrounded();  // true for a dog without legs
  int GetNumberOfGroundedLegs();
  bool AnyLegsForSegmentGrounded(Object& segment);
  bool IsLegHolderAndGrounded(Object& potentialHolder);

  // --- lookups; a leg that is not one of this dog's is logged and has none

  const std::vector<LegStructure>& GetAllLegStructures() const { return allLegStructures; }
  std::vector<Ref<Object>> GetAllLegs() const;
  int GetLegCount() const { return int(allLegStructures.size()); }
  Ref<Object> GetAFoot() const;
  Ref<Object> GetFootForLeg(Object& leg) const;
  Ref<Object> GetBodySegmentForLeg(Object& leg) const;
  Ref<Object> GetParallelLeg(Object& leg) const;
  Ref<Limb> GetCachedLimbForLeg(Object& leg) const;
  std::vector<Ref<Object>> GetLegsForBodySegment(Object& segment) const;
  int GetLegCountForBodySegment(Object& segment) const;
  /// Of a trunk half: 0 to 2.
  int CountSidesWithLegs(Object& half) const;
  bool IsLegHolder(Object& object) const;
  Ref<Object> GetLegForLegHolder(Object& holder) const;
  int GetNumPlantedLegs() const;
  /// It has legs at no more than two corners of its trunk.
  bool IsLame() const;
  bool IsHeldByPlayer() const;
  Ref<Body> GetCachedRigidbody(Object& object) const;
  float GetLimbStrength(Object& leg, bool applyLimbCompensation) const;
  /// Of the legs that carry a part: those of a trunk half, or a foot's leg and its partner; 1 for anything else.
  float GetBodyStrength(Object& part, bool applyLimbCompensation) const;

  // --- measures

  float GetScaleMod() const { return scaleMod; }
  /// The factor of torques on a leg: thick ones are stronger.
  float GetGirthAndScaleMod(bool frontLeg) const {
    return scaleMod + std::max(frontLeg ? frontLegGirth : backLegGirth, 0.f);
  }
  /// Root scale 1 is a standard dog.
  float GetScale() const { return object->LocalPose().scale.x; }
  float GetMouthHeight() const { return dogMouthHeight; }
  /// How many metres it stands out from the chest.
  float GetHeadLength() const { return GetScale(); }
  Vector3 GetDogBodyHalfExtents();
  /// How many metres its middle has to keep from a corner: half its width and some more, as it sways.
  float GetBerth() const { return 1.4f * dogHalfWidth; }
  /// The same for its heads, which swing out ahead of the trunk. Two of them are twice as wide as the rest of the dog.
  float GetHeadBerth() const { return std::max(GetBerth(), dogHeadHalfWidth); }
  float GetWeightPercentage(float additionalCarriedMass = 0) const;
  float GetScaledWeightPercentage() const { return scaledDogWeightPercentage; }
  float GetLimbVelocityTolerance() const { return limbVelocityTolerance; }

  /// The front half is near enough to level: the dog is on its feet, or could be.
  bool IsValidRotation() const;
  bool IsOffBalance(Object& body, float xDiffAngle) const;

  // --- commands

  void FreezeMotion() { frozen = true; }
  void UnfreezeMotion() { frozen = false; }
  void StartSimulatedWalk() { isWalking = true; }
  void StopSimulatedWalk() { isWalking = false; }
  bool IsWalking() const { return isWalking; }

  /// The dog dies: its body stops moving itself, and its legs come off. Each becomes an object of its own, which is
  /// added to `dogParts`.
  void OnDie(const DeathBlast& blast, std::vector<Ref<Object>>& dogParts);
  bool IsDead() const { return isDead; }

  void LockStabilitySteps() { stabilityStepsAllowed = false; }
  void UnlockStabilitySteps() { stabilityStepsAllowed = true; }
  void SetXStepsLocked(bool locked) { xStepsLocked = locked; }
  void SetZStepsLocked(bool locked) { zStepsLocked = locked; }
  void LockBodyStability(Vector3 torque);
  void UnlockBodyStability();
  bool IsBodyStabilityLocked() const { return bodyStabilityLocked; }
  Vector3 GetBodyStabilityLock() const { return lockedBodyStability; }

  /// How strongly the idle legs return to their rest pose about each axis. One caller at a time.
  void SetRestoreMod(Vector3 modifier);
  void ClearRestoreMod() { defaultRestoreMod = {1, 1, 1}; }
  Vector3 GetDefaultRestoreMod() const { return defaultRestoreMod; }

  /// Pins all feet to the ground, each as soon as it stands; -1: with the strength of a normal pin.
  void PlantLegs(float customBreakForce = -1, float customBreakTorque = -1);
  void UnplantLegs();

  void LoosenAbs(LooseAbsLock reason);
  void TightenAbs(LooseAbsLock reason);
  void OnLimbTensionRemoved(Object& leg);
  void OnLimbTensionRestored(Object& leg);
  void OnLegStrengthUpdated() { updateLegStrength = true; }

  // --- what a walk is made of

  /// One group a leg: left legs from the rearmost to the foremost, then the right ones.
  std::vector<WalkingGroup> walkForwardGroups;
  void SetupWalkingGroups();  // anew, when the walk's numbers have changed
  const Vector3 walkRestoreMod{0.5f, 0.5f, 0};
  /// Small dogs are too strong for their weight: at full strength they stumble over their own steps. For this step
  /// only.
  void BeGentle() { isGentle = true; }
  /// Turns every leg back towards its rest pose.
  void RestoreRotation(Vector3 modifier);
  /// Lets every leg take a balance step when it should.
  void Stabilize();
  /// With all rules about legs: compensated, tiring, tightening, damped near the joint limits.
  void MoveLegs(const std::vector<Ref<Object>>& legs, Vector3 torque);
  void MoveBodies(const std::vector<Ref<Object>>& parts, Vector3 torque);
  /// Rolls a trunk half back to level, unless it is off by more than `xDiffAngle`.
  void StabilizeBody(Object& body, float xDiffAngle, float dampingMultiplier);
  /// Yaws a trunk half towards a point that is at most 45 degrees to the side.
  void TorqueBodyTowardsPoint(Object& body, Vector3 point, float dampingMultiplier);

  /// Held on the keyboard, or by the simulated input.
  bool KeyDown(Key key) const;

  Ref<WalkController> walkControllerRef;
  Ref<TurnInPlace> turnRef;
  Ref<BodyBuck> buckRef;
  Ref<InputSimulator> inputSim;

  // --- the engine's calls

  void EachStep() override;
  void EachFrame() override;
  void AfterFrame() override;

  FIELDS(bodyFront, bodyBack, internalFacingObj, mouth, butt, collisionHelperFront, collisionHelperBack,
         collisionHelperFrontBody, collisionHelperBackBody, legPairs, footName, rightWalkStartOffset,
         rightWalkEndOffset, leftWalkStartOffset, leftWalkEndOffset, leftLegWalkModifier, rightLegWalkModifier,
         walkForwardLoopTime, maxLegAngularVelocity, maxBodyAngularVelocity, legAngularDrag, bodyAngularDrag,
         legMaxTorque, bodyMaxTorque, legWeight, bodyFrontWeight, bodyBackWeight, bodyFrontCenterOfMassOffset,
         bodyBackCenterOfMassOffset, defaultDogWeight, maxXRot, maxZRot)

 private:
  /// A part that can be pushed, and what has been asked for it since the last step.
  struct Part {
    Ref<Object> object;
    Ref<Body> body;
    Vector3 torque;
    float maxTorque;  // N m, unless the dog is gentle
    float maxSpin;    // radians a second, unless the dog is hurled
  };

  // set-up (LegController.cpp)
  void SetupLeg(const Ref<Object>& leg);
  void SetupAbs();
  void SetupParts();
  void ShiftCentresOfMass(float share);
  void UpdateLimpness();
  void UpdateHurled();
  void SetupCollisionHelpers();
  std::array<Ref<Object>, 4> CollisionHelpers() const {
    return {collisionHelperFront, collisionHelperBack, collisionHelperFrontBody, collisionHelperBackBody};
  }
  void RepairPosition();
  void ApplyTorques();

  // torques (LegController.Torque.cpp)
  void AddCalculatedTorque(Object& part, Vector3 torque);
  float GetShareOfMissingLegs(Object& part) const;

  // death (LegController.Death.cpp)
  void TearOff(const LegStructure& leg, const DeathBlast& blast, std::vector<Ref<Object>>& dogParts);

  // lookups (LegController.Queries.cpp)
  const LegStructure* FindLeg(Object& leg) const;
  const LegStructure& LegOrComplain(Object& leg, const char* operation) const;
  bool IsGrounded(LegStructure& leg);

  // tension, stand-up attempts and help among legs (LegController.Tension.cpp)
  void RestoreAbsTension();
  void TryToStandUp();
  void ShareLegStrength();
  void SetAbsTension(float share);

  std::vector<LegStructure> allLegStructures;
  std::vector<Part> parts;

  bool initialized = false, isDead = false, frozen = false, isWalking = false, isGentle = false, isLimp = false;
  float scaleMod = 1;
  float dogWeight = 0, dogWeightPercentage = 0, scaledDogWeightPercentage = 0;
  float dogMouthHeight = 0, dogHalfWidth = 0, dogHeadHalfWidth = 0;
  float limbVelocityTolerance = 50;
  std::optional<Vector3> dogBodyHalfExtents;
  float initialBodyDistance = 0;
  float hurledTimer = 0;  // seconds

  bool xStepsLocked = false, zStepsLocked = false, stabilityStepsAllowed = true;
  bool bodyStabilityLocked = false;
  Vector3 lockedBodyStability, defaultRestoreMod{1, 1, 1};

  Ref<Joint> absJoint;
  float defaultAbsTensionX = 0, defaultAbsTensionYZ = 0, defaultAbsLimit = 0;
  std::vector<LooseAbsLock> absLocks;
  std::vector<Ref<Object>> limbsWithoutTension;
  bool absNeedTightening = false, updateLegStrength = false;
  float currentAbsTensionRestoreTimer = 0, needsStandupTimerCurrent = 0;
};
