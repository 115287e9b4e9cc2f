#pragma once
#include "engine/cameras/VirtualCamera.h"

/// Carries its object, a virtual camera, along a smooth track through some points.
class DollyTrack : public Component {
 public:
  std::vector<Vector3> points;  // in the world
  float pathPosition = 0;       // 0 at the first point, 1 at the second, and so on
  Ref<Object> lookAt;           // without it, it looks along the track
  FIELDS(points, pathPosition, lookAt)

  float MaxPosition() const { return points.empty() ? 0 : float(points.size() - 1); }
  Vector3 PointAt(float position) const;

  static constexpr int order = 50;  // before the director
  void AfterFrame() override;
};
