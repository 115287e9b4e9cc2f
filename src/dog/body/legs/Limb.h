#pragma once
#include <map>
#include <vector>

#include "dog/body/hub/LegController.h"
#include "dog/body/hub/TensionContainer.h"

/// What carries a leg's strength: it tires with torque, recovers with time and gives out when it is too weak. It also
/// owns the tension of the leg's joints and can pin the foot to the ground. It sits on the leg; the hub adds it.
class Limb : public Component {
 public:
  static constexpr float compensationMax = 0.25f;

  void Initialize(LegController& controller);

  // --- strength, 0 to 1

  /// 0 while the leg rests or is suppressed; with what stronger legs help out, when asked for.
  float GetLimbStrength(bool applyLimbCompensation) const;
  float GetRawLimbStrength() const { return limbStrength; }
  void SetLimbStrength(float newVal);
  void OnTorqueExherted(Vector3 torque);
  void UpdateLimbCompensation(float newCompensation);
  bool IsResting() const { return isResting; }
  bool IsSuppressed() const { return !strengthMods.empty(); }

  // --- tension. While any modifier is active the leg is slack, has no strength and gives way.

  /// Returns the modifier's key. Timer -1: until it is removed.
  int AddMod(TensionContainer tensionInfo, float timer = -1);
  void RemoveMod(int key);
  void UpdateMod(int key, float timer);
  /// Renews the modifier with that key, or adds a new one when it is gone.
  int AddOrUpdateMod(TensionContainer tensionInfo, int key, float timer);
  int RequestSleep() { return AddMod(sleepContainer); }
  void RequestWakeUp(int key) { RemoveMod(key); }
  static TensionContainer GetSleepMod() { return sleepContainer; }
  /// Goes slack for some seconds, as after a hard blow.
  void ForceGiveOut();
  /// The leg was moved on purpose: it tightens.
  void OnLimbMovement();

  // --- pinning the foot; in the air it waits until the foot stands. A pin that breaks is set again.

  void PlantLeg(float customBreakForce = -1, float customBreakTorque = -1);
  void UnplantLeg();
  bool IsLegPlanted() const { return isPlanted && plantedJoint; }

  /// Fades a torque that drives the leg towards the limits of its hip.
  Vector3 ModifyTorqueFromJointLimits(Vector3 torque, const TorqueUse& use);

  void SetLimbAngularDrag(float drag);
  void ResetLimbAngularDrag() { SetLimbAngularDrag(0); }

  void EachStep() override;
  void EachFrame() override;

 private:
  static constexpr TensionContainer sleepContainer{0.5f, 0.5f, 0, 0.1f};
  static constexpr TensionContainer velocityToleranceContainer{0.5f, 0.75f, 0.5f, 0.5f};
  static constexpr TensionContainer ungroundedContainer{2, 2, 0, 0.1f};

  struct Modifier {
    std::optional<float> timer;
    TensionContainer tensionInfo;
  };

  /// One part of the leg with its joint, and the joint's tension while the leg is well.
  struct Segment {
    Ref<Object> object;
    Ref<Body> body;
    Ref<Joint> joint;
    float initialDistance = 0;  // to what it is joined to
    float driveX = 0, driveYZ = 0, spring = 0;
    std::array<float, 4> bounces{};
  };

  void ScaleUp(Segment& segment, float size, float strength);
  void Rest(bool on);
  void UpdateModTension();
  void RemoveTension(const TensionContainer& factors, bool topLevelOnly = false);
  void RestoreTension();
  void CountModifiersDown(float seconds);
  void CountStrain(float seconds);
  void CheckIdleTension(float seconds);
  void CheckPlant(float seconds);
  void CheckVelocity(float seconds);
  void RepairSegments();
  void Fold(float seconds);

  Ref<LegController> controller;
  Ref<Body> selfRigidbody;
  std::vector<Segment> segments;

  float limbStrength = 1, currentCompensation = 0;
  float strainTimerCurrent = 0;
  bool isResting = false;

  std::map<int, Modifier> strengthMods;  // by key, in the order in which they were added
  int modKey = 0, velToleranceKey = -1;
  float currentLimbVelocityTolerance = 0;
  bool tensionGone = false;
  float ungroundedTimer = 0;
  float folded = 0;    // 1: the leg has given way
  float hipSwing = 0;  // degrees that the hip allows while it has not

  Ref<Joint> plantedJoint;
  bool isPlanted = false, needsPlant = false;
  float currentPlantedRecheckTimer = 0;

  // the hip: its turn, and the one it was built with
  Ref<Object> referenceLimb, yReferenceObj;
  Ref<Joint> jointRef;
  Vector3 targetJointRot;
  Vector3 cachedEulerRotation, cachedTargetJointRot;
  uint64_t cacheFrame = ~uint64_t(0);
};
