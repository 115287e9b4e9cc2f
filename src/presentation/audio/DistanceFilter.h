#pragma once
#include "engine/scene/World.h"

/// Takes the belly out of what its object sounds like when it is far away.
class DistanceFilter : public Component {
 public:
  void RemoveFilter();

  void AfterFrame() override;

 private:
  void Apply(float hertz) const;

  float filterValueLow = 0, filterValueHigh = 1000;  // hertz, below which sounds are dampened
  float filterRangeLow = 20, filterRangeHigh = 100;  // metres from the camera; nearer than that there is no filter
  FIELDS(filterValueLow, filterValueHigh, filterRangeLow, filterRangeHigh)
};
