#pragma once
#include "engine/navigation/Navigation.h"
#include "engine/scene/Scene.h"

/// Waddles from place to place over the ground, and hops where two places are linked.
class Stroller : public Component {
 public:
  std::vector<Ref<Object>> places;
  float speed = 1.6f;       // metres a second
  float bodyRadius = 0.4f;  // for which the way must be wide enough
  struct Hop {
    Ref<Object> from, to;
    FIELDS(from, to)
  };
  Hop hop;            // where the ground alone would not lead
  std::string sound;  // at each hop
  FIELDS(places, speed, bodyRadius, hop, sound)

  void Begin() override;
  void Removed() override;

 private:
  Routine Stroll();
  Routine WalkTo(Vector3 corner);
  Routine HopTo(Vector3 end);
  void Face(Vector3 way);

  int link = 0;
};
