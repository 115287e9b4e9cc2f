#include "core/util/MathUtil.h"

float MathUtil::GetDampPercentage(float curValue, float minValue, float maxValue, float minDampPercentage,
                                  float maxDampPercentage) {
  const float share = GetPercentageOfRange(std::min(std::max(curValue, minValue), maxValue), minValue, maxValue);
  return Mix(minDampPercentage, maxDampPercentage, share);
}

float MathUtil::Round(float value, int sigDig) {
  const double places = std::pow(10., sigDig);
  return float(std::nearbyint(value * places) / places);
}

float MathUtil::Factorial(int num) {
  float product = 1;
  for (int i = 2; i <= num; ++i) product *= float(i);
  return product;
}

bool MathUtil::Vector3AlmostEqual(Vector3 a, Vector3 b, float customTolerance) {
  const Vector3 away = a - b;
  if (Dot(away, away) < 1e-10f) return true;
  return AlmostEqual(a.x, b.x, customTolerance) && AlmostEqual(a.y, b.y, customTolerance) &&
         AlmostEqual(a.z, b.z, customTolerance);
}

Vector3 MathUtil::NearestPointOnLine(Vector3 start, Vector3 end, Vector3 referencePoint) {
  const Vector3 direction = (end - start).Normalized();
  return start + direction * std::clamp(Dot(referencePoint - start, direction), 0.f, (end - start).Length());
}

MathUtil::HSV MathUtil::ColorToHSV(Color color) {
  const auto [r, g, b, a] = color;
  const float high = std::max({r, g, b}), range = high - std::min({r, g, b});
  if (range == 0) return {0, 0, high};
  const float sector = high == r ? (g - b) / range : high == g ? 2 + (b - r) / range : 4 + (r - g) / range;
  return {Mod(sector, 6.f) / 6, range / high, high};
}

Color MathUtil::ColorFromHSV(float hue, float saturation, float value) {
  const float sector = Mod(hue * 6, 6.f);
  const auto Channel = [&](float turn) {
    const float at = std::fmod(turn + sector, 6.f);
    return value - value * saturation * std::clamp(std::min(at, 4 - at), 0.f, 1.f);
  };
  return {Channel(5), Channel(3), Channel(1), 1};
}

float MathUtil::ColorDifference(Color a, Color b) {
  return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) + std::abs(a.a - b.a);
}

Color MathUtil::DesaturateColorByPercentage(Color c, float p, float minSaturation) {
  if (p == 0) return c;
  const auto [hue, s, value] = ColorToHSV(c);
  return ColorFromHSV(hue, std::min(s, std::max(s - std::min(p, 1.f) * s, minSaturation)), value);
}

static int CountSuccesses(int numTries, float p, Random& random) {
  int successes = 0;
  for (int i = 0; i < numTries; ++i) successes += random.Fraction() <= p;
  return successes;
}

int MathUtil::GetRandomSuccessNum(int numTries, float p, Random& random) {
  static constexpr int batch = 10000;
  if (numTries <= batch) return CountSuccesses(numTries, p, random);
  const int inBatches = CountSuccesses(batch, p, random) * (numTries / batch);
  return inBatches + CountSuccesses(numTries % batch, p, random);
}

int MathUtil::GetRandomSuccessNum_MoreAccurate(int numTries, float p, Random& random) {
  const double limit = -std::log(1 - double(p));
  double sum = 0;
  int successes = 0;
  for (; successes < numTries; ++successes) {
    sum += -std::log(double(random.Fraction())) / (numTries - successes);
    if (sum > limit) break;
  }
  return successes;
}

Vector2 MathUtil::GetRandomVector2InRange(float low, float high, Random& random) {
  const float x = random.Between(low, high);
  return {x, random.Between(low, high)};
}
