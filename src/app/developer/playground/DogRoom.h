#pragma once
#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Scene.h"

/// A floor with dogs that wander about on it, each from a genome of its own. A click sends the nearest one there.
class DogRoom : public Component {
 public:
  int count = 10;
  Vector3 half{12, 0, 5};                      // of the part of the floor where dogs go
  float shortestRest = 0.5f, longestRest = 6;  // seconds between two walks
  Template manualBlueprint;                    // of the last one, for developers who shape a dog by hand
  FIELDS(count, half, shortestRest, longestRest, manualBlueprint)

  void Begin() override;
  void PointerClicked(const PointerEvent& click) override;

 private:
  struct Guest {
    Ref<Object> dog;
    std::optional<Vector3> call;  // where the player wants it
  };
  Routine InviteRoutine();
  Routine WanderRoutine(size_t guest);
  Routine WalkRoutine(size_t guest, Vector3 place);
  Vector3 SomewhereOnTheFloor();

  std::vector<Guest> guests;
};
