#pragma once
#include "engine/scene/Object.h"

/// Turns its object about its own up axis.
class SpinningCube : public Component {
 public:
  float spinSpeed = -90;  // degrees a second
  FIELDS(spinSpeed)

  void EachFrame() override;
};

/// Writes its object's height into the log in each frame.
class PositionReporter : public Component {
 public:
  void EachFrame() override;
};

/// Makes this scene one of the demo.
class DebugDemoController : public Component {
 public:
  void Created() override;
};
