#pragma once
#include "engine/scene/Component.h"

/// Fades and clips an object of a canvas together with all below it.
class CanvasGroup : public Component {
 public:
  /// What is faded out wholly cannot be touched either.
  float opacity = 1;
  /// Hides whatever reaches out of the object's area. The pointer misses it there, too.
  bool clips = false;
  FIELDS(opacity, clips)
};
