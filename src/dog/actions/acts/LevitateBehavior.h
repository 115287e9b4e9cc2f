#pragma once
#include "engine/scene/Object.h"

// Stand-in: a ghost makes something float, or without a target itself. Nothing rises yet.
class LevitateBehavior : public Component {
 public:
  void RequestLevitate(Ref<Object> /*target*/, const Callback& callback) { callback(); }
  void RequestStopLevitating() {}
};
