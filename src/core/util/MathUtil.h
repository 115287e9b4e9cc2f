#pragma once
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"

// To go part of the way between two values of any kind, see Mix in engine/base/Geometry.h.

struct MathUtil {
  static constexpr float tolerance = 0.0001f;

  // --- ranges

  /// Where a value lies between two others: 0 at the lower one, 1 at the upper one; not clamped.
  static float GetPercentageOfRange(float val, float minVal, float maxVal) {
    return (val - minVal) / (maxVal - minVal);
  }
  /// Where a value lies in one range, kept within it, as a value in another range.
  static float GetDampPercentage(float curValue, float minValue, float maxValue, float minDampPercentage,
                                 float maxDampPercentage);
  /// The remainder that is never negative.
  static int Mod(int a, int m) { return (a % m + m) % m; }
  static float Mod(float a, float m) { return std::fmod(std::fmod(a, m) + m, m); }
  /// To so many decimal places, halves to the even neighbour.
  static float Round(float value, int sigDig);
  static float Factorial(int num);

  static bool AlmostEqual(float a, float b, float customTolerance = tolerance) {
    return a == b || std::abs(a - b) <= customTolerance;
  }
  static bool Vector3AlmostEqual(Vector3 a, Vector3 b, float customTolerance = tolerance);

  // --- lines

  static Vector3 GetNormal(Vector3 p1, Vector3 p2, Vector3 p3) { return Cross(p2 - p1, p3 - p1).Normalized(); }
  /// In radians.
  static float GetAngle2D(Vector2 p1, Vector2 p2) { return std::atan2(p2.y - p1.y, p2.x - p1.x); }
  static float GetSlope2D(Vector2 p1, Vector2 p2) { return (p2.y - p1.y) / (p2.x - p1.x); }
  /// The point between both ends that is nearest to another one.
  static Vector3 NearestPointOnLine(Vector3 start, Vector3 end, Vector3 referencePoint);

  // --- colours, as hue, saturation and value from 0 to 1

  struct HSV {
    float hue = 0, saturation = 0, value = 0;
  };
  static HSV ColorToHSV(Color color);
  static Color ColorFromHSV(float hue, float saturation, float value);
  static float ColorDifference(Color a, Color b);
  /// Takes away a share of the saturation, but none below a minimum.
  static Color DesaturateColorByPercentage(Color c, float p, float minSaturation);

  // --- chance

  /// How many of some tries succeed. Beyond ten thousand, the first ten thousand stand for all others.
  static int GetRandomSuccessNum(int numTries, float p, Random& random);
  /// The same drawn exactly, for a chance below 1, in as many draws as there are successes.
  static int GetRandomSuccessNum_MoreAccurate(int numTries, float p, Random& random);
  static Vector2 GetRandomVector2InRange(float low, float high, Random& random);
};
