#pragma once
#include "engine/scene/Component.h"

// Stand-in: takes a dog into its cocoon. It sits on the dog's root; the knob over the dog's thumbnail calls it.
class CocoonController : public Component {
 public:
  /// Whether the dog does.
  bool EnterCocoon() { return false; }
  /// The brain tells it in every frame in which the dog waits.
  void SetReadyForCocoon() {}
};
