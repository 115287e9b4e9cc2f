#pragma once
#include "engine/scene/Component.h"

// Stand-in: the window that shows a dog's gut. The gut knob of the selected dog's card opens it; it takes its own
// locks.
class DogGutGUIManager : public Component {
 public:
  static void Open(World& /*world*/, uint64_t /*dogID*/) {}
};
