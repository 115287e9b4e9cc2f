/*
 * Holds what physical acts share: the dog's components, looked up once on creation, the running
 * flag with its waiting callback, and helpers that read and turn the body. Accept sets the flag
 * and stores the callback, Complete calls it while the act runs on, and End or EndWithCallback
 * clears both.
 */
#include "dog/actions/acts/Act.h"

#include "core/util/CurveUtil.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/legs/Limb.h"

/// Against that of a standard dog, so that the same torque bends every neck equally far.
static float NeckStrength(const Joint& neck) {
  static constexpr float standardSpring = 600;
  // A spring of 600 gives 1 and one of 1200 gives 2; from 2400 on it stays at 4.
  return std::min(neck.settings.angularYZDrive.spring / standardSpring, 4.f);
}

void Act::Created() {
  controllerRef = object->Get<LegController>();
  faceRef = object->Get<FaceController>();
  mouthRef = object->Get<MouthController>();
  noisesRef = object->Get<DogNoises>();
  particleRef = object->Get<DogParticleController>();
}

bool Act::Accept(Callback callback, const char* refusal) {
  // The exchange reads and sets the flag in one go. A refused request leaves it true and the
  // waiting callback untouched.
  if (std::exchange(isRunning, true)) {
    if (refusal) Log::Error(refusal);
    return false;
  }
  currentCallback = std::move(callback);
  return true;
}

void Act::Complete() {
  // The field is emptied before the call, so a callback that starts the act anew can store its
  // successor without losing it.
  if (const Callback callback = std::exchange(currentCallback, {})) callback();
}

bool Act::End() {
  currentCallback = {};
  return std::exchange(isRunning, false);
}

Callback Act::EndWithCallback() {
  // An empty function replaces a missing callback, so the caller can call the result unchecked.
  Callback callback = currentCallback ? currentCallback : [] {};
  End();
  return callback;
}

Random& Act::Dice() const {
  return object->world.random;
}

float Act::OverStep(const Curve& curve, float time) const {
  return CurveUtil::EvaluateAverage(curve, time, time - StepSeconds());
}

float Act::Roll() const {
  const Quaternion turn = controllerRef->bodyFront->Get<Body>()->Rotation();
  // Compares how far the chest's own z and y axes point up. Upright they give 0 and 1, so 0
  // degrees; after a quarter turn about x they give -1 and 0, so 90.
  return std::atan2(-(turn * Vector3{0, 0, 1}).y, (turn * Vector3{0, 1, 0}).y) * 180 / pi;
}

float Act::RollSpeed() const {
  const Body& chest = *controllerRef->bodyFront->Get<Body>();
  return (chest.Rotation().Inverse() * chest.AngularVelocity()).x * 180 / pi;
}

void Act::TorqueHeads(Vector3 torque) const {
  for (const DogHead& head : faceRef->GetAllDogHeads()) {
    if (!head.emoteJoint) continue;
    Body& skull = *head.emoteJoint->object->Get<Body>();
    // The torque is given along the skull's own axes and is turned into the world's here.
    const Vector3 turn = skull.Rotation() * torque * NeckStrength(*head.emoteJoint);
    skull.AddTorque(turn);
    controllerRef->bodyFront->Get<Body>()->AddTorque(-turn);  // a muscle pulls at both its ends
  }
}

void Act::Nod(float torque, float headShare) const {
  controllerRef->MoveBodies({controllerRef->bodyFront}, {0, 0, torque});
  TorqueHeads({0, 0, torque * headShare});
}

void Act::PlantBackLegs(bool on) const {
  for (const LegStructure& leg : controllerRef->GetAllLegStructures()) {
    if (leg.attachedBody != controllerRef->bodyBack) continue;
    if (on) leg.limb->PlantLeg();
    else leg.limb->UnplantLeg();
  }
}
