#pragma once
#include "engine/scene/Object.h"

/// The player's hand.
class ObjectGrabber : public Component {
 public:
  Ref<Object> GetGrabbedObject() const { return grabbed; }
  void Grab(Ref<Object> root) { grabbed = root; }
  void DropObject() { grabbed = nullptr; }

 private:
  Ref<Object> grabbed;
};
