#pragma once
#include <vector>

#include "engine/base/Geometry.h"
#include "player/ring/IndicatorAction.h"

/// Which buttons a ring shows at a time, and where.
struct RingPage {
  static constexpr int actionsPerPage = 6;

  /// From the top on, clockwise: the way to the next page first, commands at the bottom, the rest to both sides. The
  /// way back is not among them. `listed` counts the actions that are not offered too.
  static std::vector<IndicatorAction> Buttons(const std::vector<IndicatorAction>& offered, size_t listed, int page);
  /// Of a button of that size, from the middle of the ring.
  static Vector2 Place(int index, int count, int page, float radius, Vector2 size);
};
