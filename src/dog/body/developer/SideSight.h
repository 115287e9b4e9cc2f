#pragma once

class LegController;

/// Whether a wall or a floor stands close beside a dog's chest.
struct SideSight {
  static bool IsLeftFrontObscured(const LegController& hub);
  static bool IsRightFrontObscured(const LegController& hub);
};
