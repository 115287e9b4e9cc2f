#pragma once
#include "engine/scene/Component.h"

// Stand-in: a capsule with a surprise in it. Its ring calls it.
class Capsule : public Component {
 public:
  void Open() {}
};
