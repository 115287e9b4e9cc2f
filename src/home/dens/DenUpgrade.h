#pragma once
#include "engine/scene/Component.h"

// Stand-in: a new look for a den, lying about. Its ring calls it.
class DenUpgrade : public Component {
 public:
  void CollectUpgrade() {}
};
