#pragma once

/// Which part the wheel and the sticks play.
struct GameControls {
  static constexpr float scrollDeltaMultiplier = 20;  // for the camera of the home
  static constexpr bool isDragUpScrollWheel = true, isDragDownScrollWheel = true;
  static constexpr bool isZoomInScrollWheel = true, isZoomOutScrollWheel = true;
  static constexpr bool isLeftStickDefault = true;  // for the camera
};
