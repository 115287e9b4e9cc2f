#pragma once
#include <optional>
#include <utility>

#include "engine/base/Geometry.h"

/// Tells a click from a hold: it is short, and the pointer hardly moves. Where frames are slow it may take longer. What
/// is too long for a click is a rest, until the pointer moves after all.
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
    press = Press::Click;
    holdTimeStart = now;
    clickStartPos = pointer;
  }
  void Close() { press = Press::Hold; }

  /// A press that has once been something else never becomes a click again.
  bool IsValidClick(double now, Vector2 pointer) { return Follow(now, pointer) == Press::Click; }
  bool IsRest(double now, Vector2 pointer) { return Follow(now, pointer) == Press::Rest; }

 private:
  enum class Press { Click, Rest, Hold };
  Press Follow(double now, Vector2 pointer) {
    if (press == Press::Hold || (pointer - clickStartPos).Length() > maxMouseDistForClick) press = Press::Hold;
    else if (now - holdTimeStart >= usableHoldTimeForGrab) press = Press::Rest;
    return press;
  }

  static constexpr float minHoldTimeForGrab = 0.4f, minHoldTimeForGrabAdjustedMax = 0.6f;
  static constexpr float minFramerate = 15, maxFramerate = 45, refreshTime = 0.5f;
  static constexpr float maxMouseDistForClick = 6;

  float usableHoldTimeForGrab = minHoldTimeForGrab;
  int frameCounter = 0;
  float timeCounter = 0;
  Press press = Press::Hold;
  double holdTimeStart = 0;
  Vector2 clickStartPos;
};
