#pragma once
#include "engine/scene/Scene.h"

/// Lets the slider on its object choose between moon and earth.
class Gravity : public Component {
 public:
  void Set();
  CALLS(Set)
  void Removed() override { Use(1); }

 private:
  void Use(float share);
};
