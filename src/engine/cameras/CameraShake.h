#pragma once
#include "engine/cameras/VirtualCamera.h"

/// Shakes the virtual camera on its object, which itself stays where it is.
class CameraShake : public Component {
 public:
  float amplitude = 0;               // 0 is still
  float frequency = 8;               // swings a second, roughly
  float metres = 0.1f, degrees = 1;  // how far it goes at amplitude 1
  FIELDS(amplitude, frequency, metres, degrees)

  static constexpr int order = 50;  // before the director
  void AfterFrame() override;
  void Disabled() override;

 private:
  float phase = 0;
};
