#pragma once
#include "engine/scene/Object.h"

class Tooltip;
struct GutFloraResource;

/// One species in the dispenser's menu: a silhouette until this very food has been seen to bring it. It tells the
/// pointer what is known of it.
class DispenserFloraDisplay : public Component {
 public:
  void ActivateDisplay(const GutFloraResource& floraType, bool discovered);
  void DeactivateDisplay() { object->Deactivate(); }

  void PointerEntered(const PointerEvent&) override;
  void PointerOver(const PointerEvent&) override;
  void PointerLeft(const PointerEvent&) override;

 private:
  Ref<Tooltip> tooltipRef;
  FIELDS(tooltipRef)

  const GutFloraResource* floraRef = nullptr;
  bool unlocked = false;
};
