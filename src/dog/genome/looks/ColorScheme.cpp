#include "dog/genome/looks/ColorScheme.h"

#include <array>

namespace {

constexpr float fullTurn = 2 * pi;

/// A colour as the eye sees it, by the measures of OKLCH: lightness and chroma from 0 to 1, hue in radians.
struct Seen {
  float lightness, chroma, hue;
};

Seen See(Color color) {
  const auto Light = [](float channel) { return std::pow(std::clamp(channel, 0.f, 1.f), 2.2f); };
  const float r = Light(color.r), g = Light(color.g), b = Light(color.b);
  const float l = std::cbrt(0.4122f * r + 0.5363f * g + 0.0514f * b);
  const float m = std::cbrt(0.2119f * r + 0.6807f * g + 0.1074f * b);
  const float s = std::cbrt(0.0883f * r + 0.2817f * g + 0.6300f * b);
  const float greenToRed = 1.9780f * l - 2.4286f * m + 0.4506f * s;
  const float blueToYellow = 0.0259f * l + 0.7828f * m - 0.8087f * s;
  return {0.2105f * l + 0.7936f * m - 0.0041f * s, std::hypot(greenToRed, blueToYellow),
          std::atan2(blueToYellow, greenToRed)};
}

Color Show(Seen seen, float opacity) {
  for (;; seen.chroma *= 0.93f) {  // gives up chroma, never hue, until the screen can show it
    const float a = seen.chroma * std::cos(seen.hue), b = seen.chroma * std::sin(seen.hue);
    const auto Cube = [](float value) { return value * value * value; };
    const float l = Cube(seen.lightness + 0.3963f * a + 0.2158f * b);
    const float m = Cube(seen.lightness - 0.1056f * a - 0.0639f * b);
    const float s = Cube(seen.lightness - 0.0895f * a - 1.2915f * b);
    const std::array light{4.0767f * l - 3.3077f * m + 0.2310f * s, -1.2684f * l + 2.6098f * m - 0.3413f * s,
                           -0.0042f * l - 0.7034f * m + 1.7076f * s};
    const auto [least, most] = std::minmax_element(light.begin(), light.end());
    if (seen.chroma > 0.01f && (*least < -0.002f || *most > 1.002f)) continue;
    const auto Channel = [&](int i) { return std::pow(std::clamp(light[i], 0.f, 1.f), 1 / 2.2f); };
    return {Channel(0), Channel(1), Channel(2), opacity};
  }
}

/// How much its hue means: nothing for a grey.
float Hued(const Seen& seen) {
  return SmoothShare(seen.chroma, 0.005f, 0.05f);
}

/// Random channels gather round their middle, which is mud: lifts the lightness into a soft band, stretches weak chroma
/// and holds strong chroma back.
Seen Soften(Color color, float darkest, float lightest, float mostChroma) {
  Seen seen = See(color);
  const float yellow = std::max(std::cos(seen.hue - 1.92f), 0.f);    // dark yellow looks dirty, so it stays bright
  const float black = 1 - SmoothShare(seen.lightness, 0.05f, 0.5f);  // it stays black, but for a charcoal sheen
  seen.lightness =
      Mix(darkest + 0.19f * yellow * yellow * Hued(seen), lightest, SmoothShare(seen.lightness, 0.2f, 1.05f));
  const float brown = std::pow(std::max(std::cos(seen.hue - 1.05f), 0.f), 8.f) *
                      SmoothShare(seen.chroma, 0.05f, 0.12f) *
                      (1 - SmoothShare(seen.chroma, 0.13f, 0.19f));  // lifted, it would be orange
  seen.lightness *= (1 - 0.45f * black) * (1 - 0.27f * brown);
  seen.chroma = mostChroma * (1 - std::exp(-seen.chroma / (0.45f * mostChroma)));
  return seen;
}

/// Draws a hue a little towards the nearest of those that go with another one: blue legs stay blue. It slides, for a
/// snap would flip the colour of a dog on the smallest mutation.
void Relate(Seen& seen, const Seen& other, std::initializer_list<float> friends) {
  const float pull = 0.3f * Hued(other);
  float above = fullTurn, below = fullTurn;
  for (const float step : friends) {
    const float gap = std::fmod(other.hue + step - seen.hue + 4 * fullTurn, fullTurn);
    above = std::min(above, gap);
    below = std::min(below, fullTurn - gap);
  }
  const float share = below / (above + below);
  seen.hue += pull * (SmoothShare(share, 0.15f, 0.85f) - share) * (above + below);
}

}  // namespace

ColorScheme ColorScheme::Harmonised(float patternIntensity) const {
  const Seen coatSeen = Soften(coat, 0.55f, 0.96f, 0.150f);
  Seen limbSeen = Soften(limb, 0.64f, 0.96f, 0.14f);
  Seen markSeen = Soften(mark, 0.42f, 0.82f, 0.160f);
  Seen patternSeen = Soften(pattern, 0.48f, 0.98f, 0.160f);
  Relate(limbSeen, coatSeen, {0, 0.9f, -0.9f});
  Relate(markSeen, limbSeen, {0, pi});
  Relate(patternSeen, coatSeen, {0, 1.05f, -1.05f, pi});
  limbSeen.chroma *= Mix(1.f, 0.8f, SmoothShare(coatSeen.chroma, 0.07f, 0.12f));  // only one colour may be loud

  // Lightness does the separating: it survives small sizes.
  const float patternGap = Mix(0.15f, 0.38f, patternIntensity), markGap = 0.2f;
  const bool wantsLighter = See(pattern).lightness > See(coat).lightness + 0.05f;
  if (coatSeen.lightness < (wantsLighter ? 0.85f : 0.5f))
    patternSeen.lightness = std::clamp(coatSeen.lightness + patternGap, patternSeen.lightness, 1.f);
  else patternSeen.lightness = std::min(patternSeen.lightness, coatSeen.lightness - patternGap);
  markSeen.lightness = std::min(markSeen.lightness, limbSeen.lightness - markGap);
  return {Show(coatSeen, coat.a), Show(limbSeen, limb.a), Show(markSeen, mark.a), Show(patternSeen, pattern.a)};
}
