#pragma once
#include "engine/scene/Component.h"

/// Fills a room with random dogs. Now and then it throws them, so that one can watch them get up.
class DogCrowd : public Component {
 public:
  int count = 12;
  float spacing = 4;     // metres
  float throwEvery = 0;  // seconds; 0: never
  float throwSpeed = 6;  // metres a second
  int seed = 1;
  FIELDS(count, spacing, throwEvery, throwSpeed, seed)

  void Begin() override;

 private:
  Routine ThrowRoutine();

  std::vector<Ref<Object>> dogs;
};
