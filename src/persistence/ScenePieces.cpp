/*
 * Turns an object tree into nested records and puts such records back onto a tree that already
 * exists. Both directions walk the children recursively. Position and rotation are kept in world
 * space, but the scale is the one under the object's own parent.
 */
#include "persistence/ScenePieces.h"

#include "core/TweenPivot.h"
#include "engine/physics/Body.h"

Pose RestPoseOf(const Object& object) {
  const Ref<Object> parent = object.Parent();
  const Ref<TweenPivot> pivot = parent ? parent->Get<TweenPivot>() : nullptr;
  if (!pivot) return {object.Position(), object.Rotation(), object.LocalPose().scale};
  const Ref<Object> above = parent->Parent();
  // The tween moves the pivot, so the pose is reckoned from the pivot's rest pose and then from
  // what lies above the pivot.
  const Pose own = pivot->restPose.Outward(object.LocalPose());
  const Pose world = above ? above->WorldPose().Outward(own) : own;
  return {world.position, world.rotation, own.scale};
}

SerializableScenePiece SaveScenePiece(const Object& object) {
  const Pose pose = RestPoseOf(object);
  SerializableScenePiece record{object.name, {pose.position, pose.scale, pose.rotation}, std::nullopt, {}};
  if (const Ref<Body> body = object.Get<Body>())
    record.rigidbody = {pose.position, pose.rotation, body->Velocity(), body->AngularVelocity()};
  for (const Ref<Object>& child : object.Children()) record.children.push_back(SaveScenePiece(*child));
  return record;
}

static bool IsFinite(const SerializableTransform& pose) {
  const Quaternion turn = pose.rotation;
  // One NaN or infinity spoils the sum, so a single test covers all four parts.
  return pose.position.IsFinite() && pose.localScale.IsFinite() && std::isfinite(turn.x + turn.y + turn.z + turn.w) &&
         turn.Normalized() != Quaternion{0, 0, 0, 0};
}

void LoadScenePiece(const SerializableScenePiece& record, Object& object) {
  object.name = record.objectName;
  if (IsFinite(record.transform)) {
    object.SetLocalScale(record.transform.localScale);
    object.SetRotation(record.transform.rotation.Normalized());
    object.SetPosition(record.transform.position);
  } else {
    Log::Error("The saved place of \"" + record.objectName + "\" is no place at all. It stays where it is.");
  }
  if (const Ref<Body> body = object.Get<Body>(); body && record.rigidbody && record.rigidbody->velocity.IsFinite() &&
                                                 record.rigidbody->angularVelocity.IsFinite()) {
    body->SetVelocity(record.rigidbody->velocity);
    body->SetAngularVelocity(record.rigidbody->angularVelocity);
  }
  // Children come after their parent: their places are in world space, and moving the parent later
  // would carry them along. A record that matches no child is skipped, as nothing is created here.
  for (const SerializableScenePiece& child : record.children)
    for (const Ref<Object>& own : object.Children())
      if (own->name == child.objectName) {
        LoadScenePiece(child, *own);
        break;
      }
}
