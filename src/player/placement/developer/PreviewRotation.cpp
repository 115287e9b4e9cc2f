#include "engine/scene/Template.h"

namespace {

/// Spins a thing that is on display.
class PreviewRotation : public Component {
 public:
  Vector3 rotationSpeed{180, 0, 0};  // degrees a second, about its own axes
  FIELDS(rotationSpeed)

  void EachFrame() override {
    object->SetLocalRotation(object->LocalPose().rotation * Quaternion::FromAngles(rotationSpeed * FrameSeconds()));
  }
};

}  // namespace

COMPONENT(PreviewRotation)
