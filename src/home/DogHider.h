#pragma once
#include <vector>

#include "engine/scene/Object.h"

/// Takes dogs out of the world for a while: it parks them, frozen, far away, and puts them back where they were.
class DogHider {
 public:
  static void HideDog(uint64_t dogID);
  /// `movedBy` is how far the place that it has left was moved meanwhile.
  static void UnhideDog(uint64_t dogID, Vector3 movedBy = {});
  static bool IsDogHidden(Ref<Object> dog);

 private:
  struct Hidden {
    Ref<Object> dog;  // so a dog that is destroyed, or whose scene is left, is hidden no more
    Vector3 originalPosition;
  };
  static void SpaceDogs();

  static inline std::vector<Hidden> currentlyHiddenDogs;  // in the order of their hiding
};
