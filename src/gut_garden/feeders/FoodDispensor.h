#pragma once
#include "engine/scene/Component.h"

// Stand-in: a dispenser that gives nothing yet.
class FoodDispensor : public Component {
 public:
  void OnDispenseButtonPressed() {}
};
