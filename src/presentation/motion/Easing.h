#pragma once

/// The curves by which things move: where a value is that goes from `start` to `start - totalChange` in `duration`.
/// Before the time 0 it is at its start. Times above the duration are the caller's affair.
struct Easing {
  using Function = float (*)(float easeTime, float start, float totalChange, float duration);

  static float GetQuadraticInValue(float easeTime, float start, float totalChange, float duration);
  static float GetQuadraticOutValue(float easeTime, float start, float totalChange, float duration);
  static float GetSinusoidalValue(float easeTime, float start, float totalChange, float duration);
  static float GetLinearEasingValue(float easeTime, float start, float totalChange, float duration);
  // Springs out over the end, or winds up before the start.
  static float GetEaseOutElasticValue(float easeTime, float start, float totalChange, float duration);
  static float GetEaseInElasticValue(float easeTime, float start, float totalChange, float duration);
  static float GetEaseOutBackValue(float easeTime, float start, float totalChange, float duration);
  static float GetEaseInBackValue(float easeTime, float start, float totalChange, float duration);
  static float GetEaseInCircValue(float easeTime, float start, float totalChange, float duration);
  static float GetEaseOutCircValue(float easeTime, float start, float totalChange, float duration);
  static float GetEaseInQuartValue(float easeTime, float start, float totalChange, float duration);
  static float GetEaseOutQuartValue(float easeTime, float start, float totalChange, float duration);
  /// Falls short of the end ever less, like a ball under a table.
  static float GetEaseOutBounceValue(float easeTime, float start, float totalChange, float duration);
  /// Reaches the end like a falling ball, then bounces on its far side.
  static float GetBouncePastValue(float easeTime, float start, float totalChange, float duration);
};
