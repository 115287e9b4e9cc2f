#pragma once
#include "engine/scene/Object.h"

/// Sits on the pivot under which a tween holds what it moves or scales. A record of such an object tells the state that
/// the tween leads to, not one on the way.
class TweenPivot : public Component {
 public:
  Pose restPose;  // of the pivot when the tween is done, as seen from its parent
};

/// Place and rotation in the world, and the scale under the object's own parent, as they are when no tween holds it.
Pose RestPoseOf(const Object& object);
