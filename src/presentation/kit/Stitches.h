#pragma once
#include "engine/drawing/flat/Graphic.h"

/// A dashed line along the edge of an area with round corners: the seam of a collar, the outline of an empty place.
class Stitches : public Graphic {
 public:
  Stitches() { catchesPointer = false; }

  float radius = 24;
  float width = 4, length = 18, gap = 12;
  FIELDS_AND(Graphic, radius, width, length, gap)

  Rect Area() const override { return area; }
  void Fit(const Rect& newArea) override { area = newArea; }
  void Draw(Flat& flat) override;

 private:
  Rect area;
};
