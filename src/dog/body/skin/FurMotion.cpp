#include "dog/body/skin/FurMotion.h"

COMPONENT(FurMotion)

void FurMotion::Created() {
  if (!referenceTransform) return Disable();
  lastPos = referenceTransform->LocalPose().position;
  if (!rendererTarget || rendererTarget->materials.size() < 2 || !rendererTarget->materials[1]) return;
  rendererTarget->Own(1);
  furMat = rendererTarget->materials[1];
}

void FurMotion::EachStep() {
  if (!referenceTransform) return;
  const Vector3 position = referenceTransform->LocalPose().position, moved = position - lastPos;
  lastPos = position;
  if (!furMat) return;
  const Color before = furMat->Get("_MotionVector");
  Vector3 rest = Vector3{before.r, before.g, before.b} * motionFalloff;
  if (rest.Length() < 1e-4f) rest = {};
  // The shader's second axis is the one that points forward.
  furMat->Set("_MotionVector", Color{moved.x + rest.x, moved.z + rest.y, moved.y + rest.z, 0});
}
