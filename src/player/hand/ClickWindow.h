#pragma once
#include <optional>
#include <utility>

#include "engine/base/Geometry.h"

/// Tells a click from a hold: it is short, and the pointer hardly moves. Where frames are slow it may take longer.
class ClickWindow {
 public:
  /// Each frame.
  void Measure(float frameSeconds) {
    ++frameCounter;
    timeCounter += frameSeconds;
    if (timeCounter < refreshTime) return;
    const float rate = float(std::exchange(frameCounter, 0)) / std::exchange(timeCounter, 0);
    const float share = std::clamp((rate - minFramerate) / (maxFramerate - minFramerate), 0.f, 1.f);
    usableHoldTimeForGrab = Mix(minHoldTimeForGrabAdjustedMax, minHoldTimeForGrab, share);
  }

  void Open(double now, Vector2 pointer) {
    holdTimeStart = now;
    clickStartPos = pointer;
  }
  void Close() { holdTimeStart.reset(); }

  /// A press that has once been a hold never becomes a click again.
  bool IsValidClick(double now, Vector2 pointer) {
    if (holdTimeStart &&
        (now - *holdTimeStart >= usableHoldTimeForGrab || (pointer - clickStartPos).Length() > maxMouseDistForClick))
      Close();
    return holdTimeStart.has_value();
  }

 private:
  static constexpr float minHoldTimeForGrab = 0.4f, minHoldTimeForGrabAdjustedMax = 0.6f;
  static constexpr float minFramerate = 15, maxFramerate = 45, refreshTime = 0.5f;
  static constexpr float maxMouseDistForClick = 6;

  float usableHoldTimeForGrab = minHoldTimeForGrab;
  int frameCounter = 0;
  float timeCounter = 0;
  std::optional<double> holdTimeStart;
  Vector2 clickStartPos;
};
