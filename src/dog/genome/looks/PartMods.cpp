/*
 * Scales ears and noses in place by a gene's value; each call multiplies the scale already there,
 * so repeated calls compound.
 */
#include "dog/genome/looks/PartMods.h"

void EarModInfo::ApplyModA(Object& ears, float modValue) {
  const float girth = 1 + 0.3f * modValue;
  for (const Ref<Object>& ear : ears.Children())
    ear->SetLocalScale(ear->LocalPose().scale * Vector3{girth, 1 + modValue, girth});
}

void NoseModInfo::ApplyModA(Object& noseHolder, float modValue) {
  Resize(noseHolder, 1 + modValue, 0.25f);
}

void NoseModInfo::Resize(Object& noseHolder, float factor, float shiftShare) {
  const Pose pose = noseHolder.LocalPose();
  // With scale 1, factor 0.8 and share 0.25 the shift is 0.05; growth turns it negative.
  const float shift = pose.scale.x * (1 - factor) * shiftShare;
  noseHolder.SetLocalPose(
      {pose.position + pose.rotation * Vector3{shift, shift, 0}, pose.rotation, pose.scale * factor});
}
