#pragma once
#include "dog/actions/toys/SwitchedDevice.h"
#include "engine/base/Curve.h"
#include "engine/sound/PlayingSound.h"

class Particles;

/// Blows dogs and loose things out of its front, which is its backward axis.
class IndustrialFan : public SwitchedDevice {
 public:
  /// In each physics step, for each collider in the wind.
  void OnColliderInTriggerArea(Collider& collider);
  void LaunchObject(Object& obj);

  void EachFrame() override;

 private:
  void OnSwitched(bool silently) override;

  float fanForce = 150;        // newtons
  float maxAcceleration = 80;  // m/s2; a wind that shifts a dog would make bullets of toys
  Curve windForceCurve;        // their share, from 0 at the start of the wind to 1 at its end
  Ref<Object> positionReferenceTransformStart, positionReferenceTransformEnd;
  Ref<Object> spinny;
  Vector3 spinAxis{1, 0, 0};
  float spinSpeedHigh = 1500;  // degrees a second
  Ref<Particles> windParticles;
  std::string fanTurnOnSound = "fan_turn_on", fanTurnOffSound = "fan_turn_off", fanLoopSound = "fan_loop";
  FIELDS_AND(InteractableBase, fanForce, maxAcceleration, windForceCurve, positionReferenceTransformStart,
             positionReferenceTransformEnd, spinny, spinAxis, spinSpeedHigh, windParticles, fanTurnOnSound,
             fanTurnOffSound, fanLoopSound)

  PlayingSound loop;
};
