/*
 * Places a panel relative to the thing it follows and turns it along the line from the main
 * camera. Created, Begin, AfterFrame and SetFollowTransform all lead to UpdateBillboard, which
 * works out the place anew from the followed thing, so offsets never add up.
 */
#include "presentation/motion/WorldSpaceBillboard.h"

#include "engine/drawing/Drawing.h"

COMPONENT(WorldSpaceBillboard)

void WorldSpaceBillboard::AwakeBehavior() {
  if (!mainCam) mainCam = object->world.Get<Drawing>().MainCamera();
  UpdateBillboard();
}

void WorldSpaceBillboard::SetFollowTransform(Ref<Object> follow) {
  followTransform = follow;
  UpdateBillboard();
}

void WorldSpaceBillboard::UpdateBillboard() {
  if (!mainCam) mainCam = object->world.Get<Drawing>().MainCamera();
  if (!mainCam) return;
  const Ref<Object> moved = holderTransform ? holderTransform : object;
  const Vector3 eye = mainCam->object->Position();
  if (followTransform) {
    const Vector3 followed = followTransform->Position();
    // With the eye at z 0, the thing at z 10 and an offset of -2, the panel stands at z 8, nearer
    // the camera.
    Vector3 place = followed + (followed - eye).Normalized() * worldspaceOffset.z;
    place.x += worldspaceOffset.x;
    if (std::abs(worldspaceOffset.y) < 10000) place.y += worldspaceOffset.y;
    moved->SetPosition(place);
  }
  // The turn comes after the move because it is taken from the new place.
  moved->SetRotation(Quaternion::Looking(moved->Position() - eye));
  const float yaw = moved->Rotation().Angles().y;
  for (const Ref<Object>& part : yOnlyBillboards)
    if (part) part->SetRotation(Quaternion::About({0, 1, 0}, yaw));
}
