#pragma once
#include "engine/base/Geometry.h"

class LegController;

/// Tells a dog that walks but gets nowhere: for how long it has not left a circle. In the wide one it may turn on the
/// spot at the edge, and begin it anew by a step; the narrow one is for that.
class Headway {
 public:
  void Update(const LegController& hub, float seconds);
  /// It may lead back to where the dog has just been. But a dog that is stuck does not get out by a change of mind.
  void BeginErrand() { wide.seconds = 0; }
  float SecondsWithout() const;
  /// Something holds it: one that walks to and fro does not need help.
  bool IsHeld() const;

 private:
  struct Stay {
    float radius;  // metres
    Vector3 middle;
    float seconds = 0;
  };
  Stay wide{4}, narrow{1.5f};
};
