/*
 * Turns each ear joint further from its present rotation, so repeated calls add up: 0.5 twice
 * bends by 45 degrees. If either joint is absent, neither moves.
 */
#include "dog/body/head/DogEar.h"

#include "engine/scene/Scene.h"

COMPONENT(DogEar)

void DogEar::ApplyEarCurlMod(float modLeft, float modRight, bool syncedCurls) {
  if (!leftEarJoint || !rightEarJoint) return;
  const auto Bend = [](Object& joint, float degrees) {
    joint.SetLocalRotation(joint.LocalPose().rotation * Quaternion::About({1, 0, 0}, degrees));
  };
  Bend(*leftEarJoint, maxEarBendLeft * modLeft);
  Bend(*rightEarJoint, maxEarBendRight * (syncedCurls ? modLeft : modRight));
}
