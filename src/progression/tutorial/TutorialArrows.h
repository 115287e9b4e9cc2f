#pragma once
#include "engine/scene/Object.h"

struct TutorialObjects;

/// The tutorial's arrows in the world: over machines, and instead over the food that one has given, while there is any.
class TutorialArrows {
 public:
  explicit TutorialArrows(const TutorialObjects& objects) : objects(objects) {}

  /// Those that have no arrow yet get one.
  void PointAtMachines(const std::vector<Ref<Object>>& machines);
  void PointAtFood(Ref<Object> food);
  void DestroyAllArrows();

 private:
  const TutorialObjects& objects;
  std::vector<Ref<Object>> worldArrows;  // each is a child of its machine
  std::vector<Ref<Object>> foodWithArrows;
};
