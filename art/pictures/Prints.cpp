#include "Brush.h"
#include "engine/base/Random.h"

// Wallpapers, carpets and floors: square tiles that repeat, one metre or more wide. Their colours lie close together,
// so that dogs stand out before them.

static constexpr int size = 256;

/// A quiet colour for the ground, another one near it, and one that draws.
struct Tones {
  Color ground, shade, line;
};
static constexpr Color Hex(int bits) {
  return {float((bits >> 16) & 255) / 255, float((bits >> 8) & 255) / 255, float(bits & 255) / 255, 1};
}
static constexpr Tones mint{Hex(0xa8d9c1), Hex(0xb4dfca), Hex(0xf3f4dc)},
    rose{Hex(0xf6cbbc), Hex(0xfad7c9), Hex(0xe2948a)}, sky{Hex(0xaec5e6), Hex(0xbcd0ec), Hex(0xfbe5ae)},
    butter{Hex(0xf7deaa), Hex(0xfae7bf), Hex(0xe6a96b)}, plum{Hex(0xb99cc0), Hex(0xc6adcc), Hex(0xf0d9e6)},
    wood{Hex(0xdcab7c), Hex(0xe4b78a), Hex(0xb98259)}, slate{Hex(0xa9b7c6), Hex(0xb6c3d0), Hex(0x8496aa)},
    moss{Hex(0xa3bf86), Hex(0xafc994), Hex(0xdbe3b4)};

using Pattern = std::function<void(Brush&, Vector2, const Tones&)>;  // paints over the ground, from 0 to 1

static void PaintSprigs(Brush& brush, Vector2 p, const Tones& tones) {  // a leaf pair and a berry, in two columns
  brush.Fill(std::abs(Wrap(p.x - 0.5f, 1)) - 0.25f, tones.shade);
  for (const float column : {0.f, 0.5f}) {
    const Vector2 q = Wrap(p - Vector2{column, column / 2 + 0.25f}, {1, 0.5f});
    for (const float side : {-1.f, 1.f})
      brush.Fill(Disc(Turn(q - Vector2{side * 0.055f, 0.012f}, side * -38), {0.062f, 0.028f}), tones.line);
    brush.Fill(Disc(q - Vector2{0, 0.078f}, 0.023f), tones.line);
  }
}

static void PaintRibbons(Brush& brush, Vector2 p, const Tones& tones) {
  brush.Fill(std::abs(Wrap(p.x - 0.5f, 1)) - 0.25f, tones.shade);
  for (const float x : {0.25f, 0.75f}) brush.Fill(std::abs(Wrap(p.x - x, 1)) - 0.012f, tones.line, 0.8f);
}

static void PaintStars(Brush& brush, Vector2 p, const Tones& tones) {
  for (const float at : {0.25f, 0.75f}) {
    brush.Fill(Star(Wrap(p - Vector2{at, at}, {1, 1}), 0.11f, 0.055f, 5), tones.line);
    brush.Fill(Disc(Wrap(p - Vector2{at, 1 - at}, {1, 1}), 0.03f), tones.line, 0.7f);
  }
}

static void PaintWaves(Brush& brush, Vector2 p, const Tones& tones) {
  const float height = p.y - 0.035f * std::sin(p.x * 4 * pi);
  brush.Fill(std::abs(Wrap(height, 0.25f)) - 0.062f, tones.shade);
  brush.Fill(std::abs(Wrap(height - 0.125f, 0.25f)) - 0.014f, tones.line, 0.8f);
}

static void PaintBones(Brush& brush, Vector2 p, const Tones& tones) {
  for (const float at : {0.25f, 0.75f}) {
    const Vector2 q = Turn(Wrap(p - Vector2{at, at}, {1, 1}), 45);
    const Vector2 end{std::abs(q.x) - 0.085f, std::abs(q.y) - 0.026f};
    brush.Fill(std::min(Line(q, {-0.08f, 0}, {0.08f, 0}, 0.023f), Disc(end, 0.034f)), tones.line);
  }
}

static void PaintChecks(Brush& brush, Vector2 p, const Tones& tones) {
  brush.Fill(std::abs(Wrap(p.x - 0.25f, 0.5f)) - 0.125f, tones.line, 0.35f);
  brush.Fill(std::abs(Wrap(p.y - 0.25f, 0.5f)) - 0.125f, tones.line, 0.35f);
}

static void PaintPlanks(Brush& brush, Vector2 p, const Tones& tones) {
  const int rows = 4, row = int(p.y * rows);
  const float joint = std::fmod(0.37f * float(row) + 0.1f, 1.f), inside = Wrap(p.y - (float(row) + 0.5f) / rows, 1);
  const bool isLeft = Wrap(p.x - joint, 1) < 0;
  const float tone = std::abs(std::sin(float(row) * 2.4f + (isLeft ? 1.f : 2.2f)));
  brush.Fill(-1, tones.shade, tone);
  for (const float line : {-0.05f, 0.03f})  // grain
    brush.Fill(std::abs(inside - line - 0.012f * std::sin(p.x * 2 * pi + float(row))) - 0.002f, tones.line, 0.18f);
  const float gap = std::min(0.125f - std::abs(inside) - 0.005f, std::abs(Wrap(p.x - joint, 1)) - 0.004f);
  brush.Fill(gap, tones.line, 0.6f);
}

static void PaintTiles(Brush& brush, Vector2 p, const Tones& tones) {
  const Vector2 q = Wrap(p - Vector2{0.25f, 0.25f}, {0.5f, 0.5f});
  brush.Fill(-1, tones.line, 0.7f);
  const bool isOdd = (p.x < 0.5f) != (p.y < 0.5f);
  brush.Fill(Disc(q, {0.238f, 0.238f}, 9), isOdd ? tones.ground : tones.shade);
}

static void PaintTufts(Brush& brush, Vector2 p, const Tones& tones) {  // a carpet
  Random random(7);
  for (int i = 0; i < 90; ++i) {
    const Vector2 place{std::fmod(float(i) * 0.7549f, 1.f), std::fmod(float(i) * 0.5698f, 1.f)};
    const Vector2 q = Turn(Wrap(p - place, {1, 1}), random.Between(-25, 25));
    brush.Fill(Disc(q, {0.012f, 0.03f}), i % 3 ? tones.shade : tones.line, i % 3 ? 0.9f : 0.35f);
  }
}

static void PaintPebbles(Brush& brush, Vector2 p, const Tones& tones) {
  Random random(3);
  for (int i = 0; i < 14; ++i) {
    const Vector2 place{std::fmod(float(i) * 0.7549f, 1.f), std::fmod(float(i) * 0.5698f, 1.f)};
    const Vector2 radius{random.Between(0.05f, 0.085f), random.Between(0.04f, 0.055f)};
    brush.Fill(Disc(Wrap(p - place, {1, 1}), radius), i % 3 ? tones.shade : tones.line, i % 3 ? 1 : 0.4f);
  }
}

int main(int count, char** arguments) {
  const Album album(count, arguments);
  const struct {
    const char* name;
    Pattern paint;
    Tones tones;
  } all[] = {{"Walls/MintSprigs", PaintSprigs, mint},       {"Walls/RoseRibbons", PaintRibbons, rose},
             {"Walls/SkyStars", PaintStars, sky},           {"Walls/ButterWaves", PaintWaves, butter},
             {"Walls/PlumBones", PaintBones, plum},         {"Walls/RoseChecks", PaintChecks, rose},
             {"Floors/Planks", PaintPlanks, wood},          {"Floors/SlateTiles", PaintTiles, slate},
             {"Floors/MossCarpet", PaintTufts, moss},       {"Floors/RoseCarpet", PaintTufts, rose},
             {"Floors/ButterPebbles", PaintPebbles, butter}};
  for (const auto& print : all)
    album.Add(std::string("Prints/") + print.name, Paint(size, size, {0, 0}, {1, 1}, [&](Brush& brush, Vector2 p) {
                brush.Fill(-1, print.tones.ground);
                print.paint(brush, p, print.tones);
              }));
}
