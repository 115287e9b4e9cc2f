#pragma once
#include "engine/drawing/Renderer.h"

/// A soft dark spot on the ground below its object. It makes things stand where they stand, also where quality allows
/// no shadows, and fades as the object rises. Only scenery is ground: on the box round a soft body it would hang in the
/// air.
class GroundSpot : public Renderer {
 public:
  float radius = 0.5f;
  float reach = 1.5f;     // the height, in metres, at which it is gone
  float strength = 0.4f;  // its opacity on the ground
  FIELDS_AND(Renderer, radius, reach, strength)

  void Draw(Flat& flat) override;
};
