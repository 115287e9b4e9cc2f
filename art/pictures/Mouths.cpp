/*
 * Paints one picture for each mouth design. HeightOf gives the curve between the lips, and
 * PaintMouth measures heights from that curve, so that teeth, corners and cheeks follow its bend.
 * The layers go from back to front: cheeks, open throat with tongue, teeth, then the lines. Only
 * distances from the middle are used, which makes both halves alike.
 */
#include "Brush.h"

// The mouths of all dogs, laid round the snout like a label. x runs along the snout from its middle, y is the height on
// the head, both in metres of the model.

static constexpr Vector2 low{-0.9f, -0.72f}, high{0.9f, 0.18f};  // as in the label of the head's model
static constexpr Vector2 middle{0, -0.262f};
static constexpr Color throat{0.5f, 0.16f, 0.24f}, tongue{0.96f, 0.52f, 0.55f}, blush{0.98f, 0.45f, 0.48f};
// Half of this is the height, in keeping with an area of 1.8 by 0.9.
static constexpr int width = 512;

enum class Lips { Smile, Flat, Frown, Vee, Wiggle, Pointed };
enum class Teeth { None, Row, Gaps, Fangs, Two };

struct Mouth {
  const char* name;
  Lips lips = Lips::Smile;
  Teeth teeth = Teeth::None;
  float reach = 0.4f;  // from the middle to each corner
  bool isOpen = false, hasCheeks = false;
};

static const Mouth all[] = {
    {.name = "teethFlat", .lips = Lips::Flat, .teeth = Teeth::Row},
    {.name = "plain"},
    {.name = "vee", .lips = Lips::Vee},
    {.name = "veeOpen", .lips = Lips::Vee, .isOpen = true},
    {.name = "teethFrown", .lips = Lips::Frown, .teeth = Teeth::Fangs},
    {.name = "cheeks", .hasCheeks = true},
    {.name = "teethPointed", .lips = Lips::Pointed, .teeth = Teeth::Fangs},
    {.name = "teethShort", .lips = Lips::Flat, .teeth = Teeth::Two, .reach = 0.2f},
    {.name = "gaps", .teeth = Teeth::Gaps},
    {.name = "frown", .lips = Lips::Frown},
    {.name = "teethSmile", .teeth = Teeth::Row},
    {.name = "gapsPointed", .lips = Lips::Pointed, .teeth = Teeth::Gaps},
    {.name = "flat", .lips = Lips::Flat},
    {.name = "teethWiggle", .lips = Lips::Wiggle, .teeth = Teeth::Two},
    {.name = "open", .reach = 0.34f, .isOpen = true},
};

/// Height of the line between the lips, at a distance from the middle.
static float HeightOf(Lips lips, float x) {
  switch (lips) {
    case Lips::Smile: return 0.55f * x * x;
    case Lips::Flat: return 0;
    case Lips::Frown: return 0.05f - 0.55f * x * x;
    // Both parts are 0 at 0.24, where they meet, so the line has no step.
    case Lips::Vee: return x < 0.24f ? 0.065f * std::abs(std::sin(x * pi / 0.24f)) : 0.3f * (x - 0.24f);
    case Lips::Wiggle: return 0.026f * std::sin(x * 30);
    // Both parts give 0.02 at 0.2; a change to one needs a change to the other.
    case Lips::Pointed: return x < 0.2f ? 0.1f * x : 0.02f + 0.55f * (x - 0.2f);
  }
  return 0;
}

// Expects belowLips to be negative under the lip line. Each tooth is a disc centred on that line,
// and std::max cuts off its upper half. As p.x is a distance from the middle, each tooth appears
// on both sides.
static void PaintTeeth(Brush& brush, Vector2 p, float belowLips, Teeth teeth) {
  const auto Tooth = [&](float at, Vector2 size) {
    const float tooth = std::max(Disc(p - Vector2{at, 0}, size, 3), belowLips);
    brush.Fill(std::max(Disc(p - Vector2{at, 0}, size + Vector2{0.012f, 0.012f}, 3), belowLips), ink, 0.35f);
    brush.Fill(tooth, white);
  };
  switch (teeth) {
    case Teeth::None: return;
    case Teeth::Row:
      // Five centres from 0.037 to 0.333, mirrored, make a row of ten.
      for (int i = 0; i < 5; ++i) Tooth(0.037f + 0.074f * float(i), {0.034f, 0.072f});
      return;
    case Teeth::Gaps:
      // The same places as in the row, but only the second and fourth, at 0.111 and 0.259.
      for (int i = 1; i < 5; i += 2) Tooth(0.037f + 0.074f * float(i), {0.036f, 0.075f});
      return;
    case Teeth::Fangs: return Tooth(0.155f, {0.037f, 0.1f});
    case Teeth::Two: return Tooth(0.046f, {0.042f, 0.1f});
  }
}

static Picture PaintMouth(const Mouth& mouth) {
  return Paint(width, width / 2, low, high, [&](Brush& brush, Vector2 at) {
    // Beyond the corner the height stays at the corner's value, so that the cheeks and corner dots
    // are not bent.
    const float x = std::abs(at.x), inside = std::min(x, mouth.reach), lip = HeightOf(mouth.lips, inside);
    const float slope = (HeightOf(mouth.lips, inside + 0.01f) - lip) / 0.01f;
    const Vector2 p{x, at.y - middle.y - lip};  // from the line between the lips
    // Turns a height into roughly the distance across the line; without it, steep parts would look
    // thinner.
    const float below = p.y / std::hypot(1.f, slope);

    if (mouth.hasCheeks) brush.Fill(Disc(p - Vector2{mouth.reach + 0.11f, 0.03f}, {0.09f, 0.058f}), blush, 0.6f);
    if (mouth.isOpen) {
      const bool isWide = mouth.lips == Lips::Smile;
      // Adding lip back undoes the bend, so the jaw is a true oval cut off by the lips. It goes
      // 0.01 above their middle, which the lip line of half width 0.013 covers.
      const float jaw =
          std::max(below - 0.01f, Disc({p.x, p.y + lip}, isWide ? Vector2{0.3f, 0.15f} : Vector2{0.235f, 0.13f}));
      brush.Fill(jaw - 0.014f, ink);
      brush.Fill(jaw, throat);
      // The larger of both distances keeps the tongue inside the jaw.
      brush.Fill(std::max(jaw, Disc({p.x, p.y + lip + 0.13f}, {0.14f, 0.075f})), tongue);
    }
    PaintTeeth(brush, p, below, mouth.teeth);
    // Comes after the teeth to cover their cut upper edge.
    brush.Fill(std::max(std::abs(below) - 0.013f, x - mouth.reach), ink);
    brush.Fill(Disc(p - Vector2{mouth.reach, 0}, 0.021f), ink);
    brush.Fill(Line({x, p.y + lip}, {0, HeightOf(mouth.lips, 0)}, {0, 0.12f}, 0.01f), ink);  // up to the nose
  });
}

// Each name becomes a file, so names must differ.
int main(int count, char** arguments) {
  const Album album(count, arguments);
  for (const Mouth& mouth : all) album.Add(std::string("DogTextures/mouths/") + mouth.name, PaintMouth(mouth));
}
