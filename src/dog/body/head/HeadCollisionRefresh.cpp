#include "dog/body/head/FaceController.h"

namespace {

/// Sits on a part of a head. Each time that it is switched on, the dog's heads pass through each other again, with all
/// that has grown on them meanwhile.
class HeadCollisionRefresh : public Component {
 public:
  void Enabled() override {
    if (const Ref<FaceController> faceController = object->GetAbove<FaceController>())
      faceController->UpdateHeadCollisions();
  }
};

}  // namespace

COMPONENT(HeadCollisionRefresh)
