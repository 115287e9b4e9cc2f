#pragma once
#include "engine/base/Curve.h"

struct CurveUtil {
  /// The mean of a curve over the time step that was just taken: of its values at both ends and at every key between
  /// them, so that no short peak is stepped over.
  static float EvaluateAverage(const Curve& curve, float time, float previousTime) {
    const float before = std::max(previousTime, 0.f);
    float sum = curve.At(time) + curve.At(before);
    int count = 2;
    for (const Curve::Key& key : curve.keys)
      if (key.time > before && key.time < time) {
        sum += key.value;
        ++count;
      }
    return sum / float(count);
  }
};
