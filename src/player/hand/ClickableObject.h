#pragma once
#include "engine/scene/Template.h"

/// A machine that the player works by a click. It sits on an object with the tag "ClickableObject", or on the parent of
/// a part with that tag.
class ClickableObject : public Component {
 public:
  bool locked = false;
  bool ghosted = false;  // it is only a preview
  FIELDS(locked)

  void OnClick();
  bool CanHighlight() const;
  void SetGhostedStatus(bool isGhosted) { ghosted = isGhosted; }
  void SetLockedStatus(bool isLocked) { locked = isLocked; }

 protected:
  virtual void OnClickInternal() {}
};

class InchwormBounce;

/// A button in the pens.
class ClickablePenButton : public ClickableObject {
 public:
  Event onClickEvents;
  Ref<InchwormBounce> bounceRef;
  Template clickParticles;
  Ref<Object> particlesTransform;
  FIELDS_AND(ClickableObject, onClickEvents, bounceRef, clickParticles, particlesTransform)

 protected:
  void OnClickInternal() override;
};
