#pragma once

/// Which part the wheel and the sticks play.
struct GameControls {
  static constexpr float scrollDeltaMultiplier = 20;  // for the camera that follows a dog
  static constexpr bool isDragUpScrollWheel = true, isDragDownScrollWheel = true;
  static constexpr bool isZoomInScrollWheel = true, isZoomOutScrollWheel = true;
  static constexpr bool isLeftStickDefault = true;  // for the camera

  /// What of the wheel's way counts for zooming in, above 0, and out.
  static constexpr float Zoom(float wheel) {
    return (wheel > 0 ? isZoomInScrollWheel : isZoomOutScrollWheel) ? wheel : 0;
  }
  /// The same for a thing in the hand, which it lifts and lowers.
  static constexpr float Lift(float wheel) {
    return (wheel > 0 ? isDragUpScrollWheel : isDragDownScrollWheel) ? wheel : 0;
  }
};
