#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Object.h"

/// The player's hand.
class ObjectGrabber : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::OBJECT_GRABBER;

  Ref<Object> GetGrabbedObject() const { return grabbed; }
  void Grab(Ref<Object> root) { grabbed = root; }
  void DropObject() { grabbed = nullptr; }

 private:
  Ref<Object> grabbed;
};
