#pragma once
#include "engine/scene/Component.h"

/// Sits on the pivot under which a tween holds what it moves or scales. A record of such an object tells the state that
/// the tween leads to, not one on the way.
class TweenPivot : public Component {
 public:
  Pose restPose;  // of the pivot when the tween is done, as seen from its parent
};
