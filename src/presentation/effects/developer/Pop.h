#pragma once
#include "presentation/motion/Inchworm.h"

/// Squashes its object flat when it lands on something soft enough to stand on, and lets it spring back.
class Pop : public Component {
 public:
  /// Ends a pop at once, with the object at its own size.
  void CancelEase();

  void Begin() override;
  void Touched(const Contact& contact) override;
  void Removed() override;

 private:
  float popTime = 0.5f;          // seconds
  float popForce = -10;          // metres a second, upwards; how fast a landing must be
  Vector3 popScale{1, 0.1f, 1};  // at first, as shares of its size
  FIELDS(popTime, popForce, popScale)

  Inchworm::Segment currentEase;
  Ref<Inchworm> inchwormRef;
};
