#pragma once
#include "engine/scene/Component.h"

/// A dog's dropping.
class DogPoop : public Component {
 public:
  /// It swells from a speck to that scale, and stays within its room meanwhile.
  void GrowTo(float scale) { Run(GrowRoutine(scale)); }
  /// The player sweeps it up.
  void CleanUp();

 private:
  Routine GrowRoutine(float scale);
};
