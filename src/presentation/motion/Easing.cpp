/*
 * Each public curve is a formula from the share of the time to the share of the way, which one of
 * two helpers scales to the start and the change. The change is subtracted, so a rising value
 * needs a negative one. Nothing is kept between calls, so times can be asked for in any order.
 */
#include "presentation/motion/Easing.h"

#include "engine/base/Geometry.h"

/// What all have in common: `share` tells how much of the way is done at a share of the time.
template <class Share>
static float Ease(float easeTime, float start, float totalChange, float duration, Share share) {
  if (easeTime < 0) return start;
  // A duration of 0 counts as the whole way. From 10 to 40 the change is -30, and a share of 0.25
  // gives 10 + 7.5 = 17.5.
  return start - share(duration > 0 ? easeTime / duration : 1) * totalChange;
}

/// For curves whose formula misses the ends by a little.
template <class Share>
static float EaseBetween(float easeTime, float start, float totalChange, float duration, Share share) {
  if (easeTime <= 0 && duration > 0) return start;
  // The comparison is exact, so a caller that clamps its time to the duration lands on the end
  // without rounding from the formula.
  if (easeTime == duration) return start - totalChange;
  return Ease(easeTime, start, totalChange, duration, share);
}

float Easing::GetQuadraticInValue(float easeTime, float start, float totalChange, float duration) {
  return Ease(easeTime, start, totalChange, duration, [](float u) { return u * u; });
}

float Easing::GetQuadraticOutValue(float easeTime, float start, float totalChange, float duration) {
  return Ease(easeTime, start, totalChange, duration, [](float u) { return u * (2 - u); });
}

float Easing::GetSinusoidalValue(float easeTime, float start, float totalChange, float duration) {
  return Ease(easeTime, start, totalChange, duration, [](float u) { return (1 - std::cos(pi * u)) / 2; });
}

float Easing::GetLinearEasingValue(float easeTime, float start, float totalChange, float duration) {
  return Ease(easeTime, start, totalChange, duration, [](float u) { return u; });
}

/// An elastic curve swings once in this share of its time.
static constexpr float swing = 0.3f;

float Easing::GetEaseOutElasticValue(float easeTime, float start, float totalChange, float duration) {
  // At u = 0 the sine is -1, which makes the share 0. At u = 1 the formula would still be about
  // 0.0005 past the end.
  return EaseBetween(easeTime, start, totalChange, duration,
                     [](float u) { return 1 + std::exp2(-10 * u) * std::sin(2 * pi * (u - swing / 4) / swing); });
}

float Easing::GetEaseInElasticValue(float easeTime, float start, float totalChange, float duration) {
  // The mirror image of the curve above: its share at u is 1 minus that one's share at 1 - u.
  return EaseBetween(easeTime, start, totalChange, duration,
                     [](float u) { return -std::exp2(10 * (u - 1)) * std::sin(2 * pi * (u - 1 - swing / 4) / swing); });
}

/// So far a curve that goes back a little does it by a tenth of the way.
static constexpr float back = 1.70158f;

float Easing::GetEaseOutBackValue(float easeTime, float start, float totalChange, float duration) {
  return EaseBetween(easeTime, start, totalChange, duration, [](float u) {
    const float v = u - 1;
    // The share peaks at about 1.1 near u = 0.58 and then comes back to 1.
    return v * v * ((back + 1) * v + back) + 1;
  });
}

float Easing::GetEaseInBackValue(float easeTime, float start, float totalChange, float duration) {
  return EaseBetween(easeTime, start, totalChange, duration, [](float u) { return u * u * ((back + 1) * u - back); });
}

float Easing::GetEaseInCircValue(float easeTime, float start, float totalChange, float duration) {
  // Needs u to be at most 1, as the root of a negative number is NaN.
  return EaseBetween(easeTime, start, totalChange, duration, [](float u) { return 1 - std::sqrt(1 - u * u); });
}

float Easing::GetEaseOutCircValue(float easeTime, float start, float totalChange, float duration) {
  return EaseBetween(easeTime, start, totalChange, duration, [](float u) { return std::sqrt(1 - (u - 1) * (u - 1)); });
}

float Easing::GetEaseInQuartValue(float easeTime, float start, float totalChange, float duration) {
  return EaseBetween(easeTime, start, totalChange, duration, [](float u) { return u * u * u * u; });
}

float Easing::GetEaseOutQuartValue(float easeTime, float start, float totalChange, float duration) {
  return EaseBetween(easeTime, start, totalChange, duration, [](float u) {
    const float v = (u - 1) * (u - 1);
    return 1 - v * v;
  });
}

float Easing::GetEaseOutBounceValue(float easeTime, float start, float totalChange, float duration) {
  // The absolute value folds the swings onto the near side, so the share touches 1 at 1/7, 3/7,
  // 5/7 and the end of the time without passing it.
  return EaseBetween(easeTime, start, totalChange, duration,
                     [](float u) { return 1 - std::exp2(-6 * u) * std::abs(std::cos(3.5f * pi * u)); });
}

float Easing::GetBouncePastValue(float easeTime, float start, float totalChange, float duration) {
  return EaseBetween(easeTime, start, totalChange, duration, [](float u) {
    const auto Parabola = [u](float middle, float height) { return 7.5625f * (u - middle) * (u - middle) + height; };
    if (u < 1 / 2.75f) return Parabola(0, 0);
    // Taking the parabola from 2 mirrors it at the end of the way. The three bounces go past it by
    // 1/4, 1/16 and 1/64, and neighbouring pieces meet at a share of 1.
    if (u < 2 / 2.75f) return 2 - Parabola(1.5f / 2.75f, 0.75f);
    if (u < 2.5f / 2.75f) return 2 - Parabola(2.25f / 2.75f, 0.9375f);
    return 2 - Parabola(2.625f / 2.75f, 0.984375f);
  });
}
