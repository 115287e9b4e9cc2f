#pragma once
#include "engine/drawing/meshes/Material.h"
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

/// Changes each picture of the camera on its object with a material, to try out shaders.
class ShaderTesting : public Component {
 public:
  std::shared_ptr<Material> mat;
  FIELDS(mat)

  void Begin() override;
};

/// Makes this scene one of the demo.
class DebugDemoController : public Component {
 public:
  void Created() override;
};
