#include "engine/canvas/CanvasArea.h"

/// The tail of a speech bubble. It turns and stretches so that its upper end is at whoever speaks. Another one behind
/// it does the same, a little to the side.
class ConversationBoxArrow : public Component {
 public:
  void AfterFrame() override {
    const Pose& around = object->Parent()->WorldPose();
    const Vector3 way = around.Inward(targetTransform->Position()) - object->LocalPose().position;
    object->SetLocalRotation(Quaternion::About({0, 0, 1}, std::atan2(way.y, way.x) * 180 / pi - 90));
    object->SetLocalScale({1, way.Length() / object->Get<CanvasArea>()->Size().y, 1});
    if (!backingArrowRef) return;
    const Pose& own = object->LocalPose();
    backingArrowRef->SetLocalPose({own.position - backingArrowOffset, own.rotation, own.scale});
  }

 private:
  Ref<Object> targetTransform, backingArrowRef;
  Vector3 backingArrowOffset{-10, -10, 0};
  FIELDS(targetTransform, backingArrowRef, backingArrowOffset)
};

COMPONENT(ConversationBoxArrow)
