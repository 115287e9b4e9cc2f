/*
 * Works out where an object will be once the tween that holds it is done, by climbing its parents
 * and putting each pivot's rest pose in place of its present one.
 */
#include "core/util/TweenPivot.h"

/// Where an object that carries others will be in the world.
static Pose RestFrame(const Ref<Object>& carrier) {
  // The climb ends above the topmost parent, with a default pose.
  if (!carrier) return {};
  const Ref<TweenPivot> pivot = carrier->Get<TweenPivot>();
  return RestFrame(carrier->Parent()).Outward(pivot ? pivot->restPose : carrier->LocalPose());
}

Pose RestPoseOf(const Object& object) {
  Pose pose{object.Position(), object.Rotation(), object.LocalPose().scale};
  const Ref<Object> parent = object.Parent();
  const Ref<TweenPivot> pivot = parent ? parent->Get<TweenPivot>() : nullptr;
  if (!pivot) return pose;
  const Pose world = RestFrame(parent).Outward(object.LocalPose());
  // The pivot's scale is multiplied in: a rest scale of 2 over an own scale of 0.5 gives 1.
  return {world.position, world.rotation, pivot->restPose.scale * pose.scale};
}
