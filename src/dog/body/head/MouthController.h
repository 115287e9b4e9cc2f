#pragma once
#include "engine/scene/Object.h"

/// What a dog holds in its mouth.
class MouthController : public Component {
 public:
  Ref<Object> grabbedObject;

  /// Lets go of it and tells the object links.
  void DropObject();

  /// In kg.
  float GetCarriedWeight() const;
};
