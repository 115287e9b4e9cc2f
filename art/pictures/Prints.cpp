/*
 * Draws wallpapers and floors as square tiles that join up with themselves, and saves each twice:
 * as the bare tile and as a cut-out sample. For every point main fills the ground first, then
 * hands the point to one painter, which lays its shapes over it in order, later ones on top. A
 * painter turns the point into distances, negative inside a shape, and Fill colours by them.
 * Borders meet because offsets are wrapped and waves run through whole periods within a tile.
 * Painters remember nothing between points, so those with random numbers start the same seed again
 * for each one.
 */
#include "Brush.h"
#include "engine/base/Random.h"
#include "engine/drawing/flat/Sticker.h"

// Wallpapers, carpets and floors: square tiles that repeat, one metre or more wide. Their colours lie close together,
// so that dogs stand out before them. Each has a sample of it as its icon.

static constexpr int size = 256;

/// A quiet colour for the ground, another one near it, and one that draws.
struct Tones {
  Color ground, shade, line;
};
// Brings the three bytes of 0xrrggbb to the range 0 to 1, fully opaque: 0xa8d9c1 holds 168, 217
// and 193, which gives about 0.66, 0.85 and 0.76.
static constexpr Color Hex(int bits) {
  return {float((bits >> 16) & 255) / 255, float((bits >> 8) & 255) / 255, float(bits & 255) / 255, 1};
}
static constexpr Tones mint{Hex(0xa8d9c1), Hex(0xb4dfca), Hex(0xf3f4dc)},
    rose{Hex(0xf6cbbc), Hex(0xfad7c9), Hex(0xe2948a)}, sky{Hex(0xaec5e6), Hex(0xbcd0ec), Hex(0xfbe5ae)},
    butter{Hex(0xf7deaa), Hex(0xfae7bf), Hex(0xe6a96b)}, plum{Hex(0xb99cc0), Hex(0xc6adcc), Hex(0xf0d9e6)},
    wood{Hex(0xdcab7c), Hex(0xe4b78a), Hex(0xb98259)}, slate{Hex(0xa9b7c6), Hex(0xb6c3d0), Hex(0x8496aa)},
    moss{Hex(0xa3bf86), Hex(0xafc994), Hex(0xdbe3b4)};
static constexpr Tones biscuit{Hex(0xedc993), Hex(0xf3d7a8), Hex(0xc99a66)},
    china{Hex(0xfaf0de), Hex(0xc3d5ee), Hex(0xc79a78)}, lawn{Hex(0xa5cc84), Hex(0xb6d895), Hex(0xfdf8e4)},
    stone{Hex(0xdcd2c8), Hex(0xe9d6c4), Hex(0xa9b98e)}, noon{Hex(0xb5dcf0), Hex(0xd6e9f6), Hex(0xfdfbf4)},
    attic{Hex(0xa38f98), Hex(0xb09ca2), Hex(0x6f5a6e)}, wine{Hex(0xb07f96), Hex(0xbf92a4), Hex(0x84657a)},
    dusk{Hex(0x8b80ab), Hex(0x7b709c), Hex(0xf8edb8)}, mud{Hex(0xb98f6e), Hex(0xc69f7c), Hex(0x9c7458)},
    jungle{Hex(0xb9dab0), Hex(0x9bc898), Hex(0x7fb487)}, glade{Hex(0xe2ebc2), Hex(0xb2d194), Hex(0xf2b0a0)},
    moon{Hex(0xc9c6d6), Hex(0xdad8e4), Hex(0xa9a5bf)}, paper{Hex(0xf0f3ee), Hex(0xb9d3e4), Hex(0x8499c4)};

using Pattern = std::function<void(Brush&, Vector2, const Tones&)>;  // paints over the ground, from 0 to 1

static void PaintSprigs(Brush& brush, Vector2 p, const Tones& tones) {  // a leaf pair and a berry, in two columns
  // Shades x from 0.25 to 0.75, so that the first column of sprigs stands on the ground colour and
  // the second on the shade.
  brush.Fill(std::abs(Wrap(p.x - 0.5f, 1)) - 0.25f, tones.shade);
  for (const float column : {0.f, 0.5f}) {
    // Each column repeats after half a tile, the second a quarter higher: sprigs lie at y = 0.25
    // and 0.75 in the first, at 0 and 0.5 in the second.
    const Vector2 q = Wrap(p - Vector2{column, column / 2 + 0.25f}, {1, 0.5f});
    for (const float side : {-1.f, 1.f})
      brush.Fill(Disc(Turn(q - Vector2{side * 0.055f, 0.012f}, side * -38), {0.062f, 0.028f}), tones.line);
    brush.Fill(Disc(q - Vector2{0, 0.078f}, 0.023f), tones.line);
  }
}

static void PaintRibbons(Brush& brush, Vector2 p, const Tones& tones) {
  brush.Fill(std::abs(Wrap(p.x - 0.5f, 1)) - 0.25f, tones.shade);
  // These lines lie right on the two edges of the shaded stripe; if the stripe changes its width,
  // they have to move with it.
  for (const float x : {0.25f, 0.75f}) brush.Fill(std::abs(Wrap(p.x - x, 1)) - 0.012f, tones.line, 0.8f);
}

static void PaintStars(Brush& brush, Vector2 p, const Tones& tones) {
  // Stars take one diagonal of a two by two grid and dots the other, so they still alternate
  // across the tile's border.
  for (const float at : {0.25f, 0.75f}) {
    brush.Fill(Star(Wrap(p - Vector2{at, at}, {1, 1}), 0.11f, 0.055f, 5), tones.line);
    brush.Fill(Disc(Wrap(p - Vector2{at, 1 - at}, {1, 1}), 0.03f), tones.line, 0.7f);
  }
}

static void PaintWaves(Brush& brush, Vector2 p, const Tones& tones) {
  // Two full swings fit the tile, which brings the wave back to its first height at the right
  // border. A broken number of swings would leave a step there.
  const float height = p.y - 0.035f * std::sin(p.x * 4 * pi);
  brush.Fill(std::abs(Wrap(height, 0.25f)) - 0.062f, tones.shade);
  brush.Fill(std::abs(Wrap(height - 0.125f, 0.25f)) - 0.014f, tones.line, 0.8f);
}

static void PaintBones(Brush& brush, Vector2 p, const Tones& tones) {
  for (const float at : {0.25f, 0.75f}) {
    const Vector2 q = Turn(Wrap(p - Vector2{at, at}, {1, 1}), 45);
    // Folding both axes with abs lets one disc stand for all four knobs, at 0.085 along and 0.026
    // across from the bone's middle.
    const Vector2 end{std::abs(q.x) - 0.085f, std::abs(q.y) - 0.026f};
    brush.Fill(std::min(Line(q, {-0.08f, 0}, {0.08f, 0}, 0.023f), Disc(end, 0.034f)), tones.line);
  }
}

static void PaintChecks(Brush& brush, Vector2 p, const Tones& tones) {
  // Both sets of bands are half transparent, so the squares where they cross come out stronger
  // than either band alone.
  brush.Fill(std::abs(Wrap(p.x - 0.25f, 0.5f)) - 0.125f, tones.line, 0.35f);
  brush.Fill(std::abs(Wrap(p.y - 0.25f, 0.5f)) - 0.125f, tones.line, 0.35f);
}

static void PaintPlanks(Brush& brush, Vector2 p, const Tones& tones) {
  // Needs p.y from 0 to just below 1; at 1 the row would be 4, one past the last.
  const int rows = 4, row = int(p.y * rows);
  // The joints of the four rows lie at 0.1, 0.47, 0.84 and 0.21, so neighbours never line up. The
  // other value is the height above the middle of the row, from -0.125 to 0.125.
  const float joint = std::fmod(0.37f * float(row) + 0.1f, 1.f), inside = Wrap(p.y - (float(row) + 0.5f) / rows, 1);
  const bool isLeft = Wrap(p.x - joint, 1) < 0;
  const float tone = std::abs(std::sin(float(row) * 2.4f + (isLeft ? 1.f : 2.2f)));
  brush.Fill(-1, tones.shade, tone);
  for (const float line : {-0.05f, 0.03f})  // grain
    brush.Fill(std::abs(inside - line - 0.012f * std::sin(p.x * 2 * pi + float(row))) - 0.002f, tones.line, 0.18f);
  // Negative within 0.005 of a row's border or 0.004 of its joint. A row border also falls on y =
  // 0, where the tile meets its next copy.
  const float gap = std::min(0.125f - std::abs(inside) - 0.005f, std::abs(Wrap(p.x - joint, 1)) - 0.004f);
  brush.Fill(gap, tones.line, 0.6f);
}

static void PaintTiles(Brush& brush, Vector2 p, const Tones& tones) {
  const Vector2 q = Wrap(p - Vector2{0.25f, 0.25f}, {0.5f, 0.5f});
  // A distance of -1 counts as inside everywhere, so this covers the whole tile with the colour of
  // the gaps before the tiles go on top.
  brush.Fill(-1, tones.line, 0.7f);
  const bool isOdd = (p.x < 0.5f) != (p.y < 0.5f);
  // The high power makes the disc nearly square. It reaches 0.238 of the 0.25 to the cell's
  // border, which leaves gaps 0.024 wide.
  brush.Fill(Disc(q, {0.238f, 0.238f}, 9), isOdd ? tones.ground : tones.shade);
}

static void PaintTufts(Brush& brush, Vector2 p, const Tones& tones) {  // a carpet
  // Seeded anew for each point, so every point sees the same tufts. All numbers must be drawn in
  // the same order whatever the point is, or the tufts would fall apart into specks.
  Random random(7);
  for (int i = 0; i < 90; ++i) {
    const Vector2 place{std::fmod(float(i) * 0.7549f, 1.f), std::fmod(float(i) * 0.5698f, 1.f)};
    const Vector2 q = Turn(Wrap(p - place, {1, 1}), random.Between(-25, 25));
    // Every third tuft, 30 of the 90, is a faint one in the line colour.
    brush.Fill(Disc(q, {0.012f, 0.03f}), i % 3 ? tones.shade : tones.line, i % 3 ? 0.9f : 0.35f);
  }
}

static void PaintRoses(Brush& brush, Vector2 p, const Tones& tones) {  // woven into a carpet
  PaintTufts(brush, p, tones);
  for (int i = 0; i < 5; ++i) {
    // The centres fall on (0.1, 0.1), (0.3, 0.5), (0.5, 0.9), (0.7, 0.3) and (0.9, 0.7). A sixth
    // step would land on the first again, so the pattern goes on evenly over the borders.
    const Vector2 q = Turn(Wrap(p - Vector2{0.2f, 0.4f} * float(i) - Vector2{0.1f, 0.1f}, {1, 1}), float(i * 50));
    brush.Fill(Star(q, 0.095f, 0.075f, 5), tones.line, 0.6f);
    // The absolute distance less 0.007 turns the disc's outline into a ring 0.014 wide.
    brush.Fill(std::abs(Disc(q - Vector2{0.008f, 0}, 0.042f)) - 0.007f, tones.shade, 0.9f);
    brush.Fill(Disc(q, 0.016f), tones.shade, 0.9f);
  }
}

static void PaintPebbles(Brush& brush, Vector2 p, const Tones& tones) {
  Random random(3);
  for (int i = 0; i < 14; ++i) {
    const Vector2 place{std::fmod(float(i) * 0.7549f, 1.f), std::fmod(float(i) * 0.5698f, 1.f)};
    // Values in braces are worked out from left to right, so the width is drawn before the height
    // on every platform.
    const Vector2 radius{random.Between(0.05f, 0.085f), random.Between(0.04f, 0.055f)};
    brush.Fill(Disc(Wrap(p - place, {1, 1}), radius), i % 3 ? tones.shade : tones.line, i % 3 ? 1 : 0.4f);
  }
}

/// From the i-th of some places that are spread evenly over the tile, but in no rows.
static Vector2 FromSpot(Vector2 p, int i) {
  // Wrapping the offset shows a shape near one border on the opposite side too, as long as it
  // reaches less than 0.5 from its middle. Spot 1 is at (0.7549, 0.5698), spot 2 at (0.5098,
  // 0.1396).
  return Wrap(p - Vector2{float(i) * 0.7549f, float(i) * 0.5698f}, {1, 1});
}

static void PaintBiscuits(Brush& brush, Vector2 p, const Tones& tones) {
  const Vector2 q = Wrap(p - Vector2{0.25f, 0.25f}, {0.5f, 0.5f});
  // Ripples along whichever edge is nearer: beside the left and right edges it follows y,
  // otherwise x. Nine ripples fit a cell of 0.5.
  const float crimp = 0.005f * std::cos((std::abs(q.x) > std::abs(q.y) ? q.y : q.x) * 36 * pi);
  brush.Fill(-1, tones.line, 0.7f);
  brush.Fill(Disc(q, {0.232f, 0.232f}, 7) + crimp, (p.x < 0.5f) != (p.y < 0.5f) ? tones.ground : tones.shade);
  // The dots repeat every 0.1, and the limit of 0.15 lies midway between two of them, so just
  // three by three remain and none is cut.
  if (std::max(std::abs(q.x), std::abs(q.y)) < 0.15f) brush.Fill(Disc(Wrap(q, {0.1f, 0.1f}), 0.012f), tones.line, 0.8f);
}

static void PaintPips(Brush& brush, Vector2 p, const Tones& tones) {
  for (const float at : {0.25f, 0.75f}) {
    const Vector2 q = Turn(Wrap(p - Vector2{at, at}, {1, 1}), at < 0.5f ? 18 : -18);
    brush.Fill(Line(q, {0, -0.03f}, {0, 0.075f}, 0.05f, 0.008f), tones.line);
    // The absolute x makes two dots from one disc, 0.018 to each side.
    brush.Fill(Disc(Vector2{std::abs(q.x) - 0.018f, q.y + 0.02f}, 0.008f), tones.ground);
    brush.Fill(Star(Wrap(p - Vector2{at, 1 - at}, {1, 1}), 0.07f, 0.045f, 6), tones.shade);
  }
}

static void PaintLawn(Brush& brush, Vector2 p, const Tones& tones) {
  brush.Fill(std::abs(p.x - 0.5f) - 0.25f + 0.004f * std::sin(p.y * 60 * pi), tones.shade);
  for (int i = 0; i < 40; ++i) brush.Fill(Disc(FromSpot(p, i), {0.005f, 0.018f}), tones.ground * Hex(0xe4eee0), 0.7f);
  // Later numbers of the same series, so no flower takes the very spot of a blade.
  for (int i = 41; i < 44; ++i) {
    brush.Fill(Star(FromSpot(p, i), 0.026f, 0.015f, 6), tones.line);
    brush.Fill(Disc(FromSpot(p, i), 0.008f), butter.line);
  }
}

static void PaintPaving(Brush& brush, Vector2 p, const Tones& tones) {  // each point belongs to the nearest stone
  Random random(5);
  // Wrapped distances reach at most about 0.71, so 1 is further than any stone and the first one
  // always replaces it.
  float nearest = 1, next = 1;
  int owner = 0;
  for (int i = 0; i < 11; ++i) {
    const Vector2 aside{random.Between(-0.07f, 0.07f), random.Between(-0.07f, 0.07f)};
    const float distance = FromSpot(p + aside, i).Length();
    // Has to come before the nearest is updated, as a new nearest hands its old value down. With
    // 0.3 and 0.5 so far, a distance of 0.2 makes the second 0.3, while 0.4 makes it 0.4.
    next = std::min(next, std::max(distance, nearest));
    if (distance < nearest) owner = i;
    nearest = std::min(nearest, distance);
  }
  // Three tints of stone: the shade at opacity 0, 0.5 or 1.
  brush.Fill(-1, tones.shade, float(owner % 3) / 2);
  // Half the difference is zero on the border between two stones and grows away from it, so the
  // joint follows every border.
  brush.Fill((next - nearest) / 2 - 0.009f, tones.line, 0.85f);
}

static void PaintClouds(Brush& brush, Vector2 p, const Tones& tones) {
  for (const float at : {0.25f, 0.75f}) {
    // Scaling the offset by 1.3 shrinks the second cloud to about 77 percent. It has to follow the
    // wrapping, or the cloud would no longer repeat with the tile.
    const Vector2 q = Wrap(p - Vector2{at, at}, {1, 1}) * (at < 0.5f ? 1 : 1.3f);
    const float puffs = std::min(Disc(q - Vector2{-0.035f, 0.04f}, 0.06f), Disc(q - Vector2{0.045f, 0.03f}, 0.045f));
    brush.Fill(std::min(puffs, Line(q, {-0.1f, 0}, {0.1f, 0}, 0.036f)), tones.line);
    brush.Fill(Line(Wrap(p - Vector2{at, 1 - at}, {1, 1}), {-0.04f, 0}, {0.04f, 0}, 0.014f), tones.shade);
  }
}

static void PaintOldBoards(Brush& brush, Vector2 p, const Tones& tones) {
  // The added 1 keeps fmod's result from being negative: a height of 0.002 lowered by 0.008
  // becomes 0.994, in the top row, as PaintPlanks needs.
  PaintPlanks(brush, {p.x, std::fmod(p.y + 1 + 0.008f * std::sin(p.x * 2 * pi), 1.f)}, tones);
  for (int i = 1; i < 5; ++i) brush.Fill(std::abs(Disc(FromSpot(p, i), {0.035f, 0.018f})) - 0.004f, tones.line, 0.5f);
}

static void PaintMothHoles(Brush& brush, Vector2 p, const Tones& tones) {
  const Vector2 q = Wrap(p, {0.5f, 0.5f});
  brush.Fill(std::abs(std::abs(q.x) + std::abs(q.y) - 0.2f) - 0.025f, tones.shade);
  brush.Fill(Star(q, 0.06f, 0.03f, 4), tones.shade);
  // Sizes go 2, 3, 1, 2, 3, 1 times the smallest, with six and five points in turn.
  for (int i = 1; i < 7; ++i)
    brush.Fill(Star(FromSpot(p, i), 0.018f * float(1 + i % 3), 0.014f * float(1 + i % 3), 5 + i % 2), tones.line);
}

static void PaintEyes(Brush& brush, Vector2 p, const Tones& tones) {
  brush.Fill(std::abs(Wrap(p.x + 0.012f * std::sin(p.y * 4 * pi), 0.25f)) - 0.06f, tones.shade);
  for (int i = 1; i < 4; ++i)
    for (const float side : {-1.f, 1.f}) {
      // Turned before the step to the side, so both eyes tilt as one face, by -14, 0 or 14
      // degrees.
      const Vector2 q = Turn(FromSpot(p, i), float(i - 2) * 14) - Vector2{side * 0.042f, 0};
      // The middle pair is half shut. Its pupils still fit, reaching 0.006 + 0.016 = 0.022 down of
      // 0.024.
      brush.Fill(Disc(q, {0.034f, i == 2 ? 0.024f : 0.042f}), tones.line);
      brush.Fill(Disc(q - Vector2{float(i - 2) * 0.012f, -0.006f}, 0.016f), attic.line);
    }
}

static void PaintCraters(Brush& brush, Vector2 p, const Tones& tones) {
  for (int i = 0; i < 9; ++i) {
    const float radius = 0.025f + 0.022f * float(i % 4);
    brush.Fill(Disc(FromSpot(p, i), radius * 1.3f), tones.shade);
    brush.Fill(Disc(FromSpot(p, i), radius), tones.line, 0.7f);
    // The floor is moved down by a fifth of the radius and still stays inside: 0.2 + 0.78 = 0.98.
    // That leaves a rim of 0.42 of the radius above and 0.02 below.
    brush.Fill(Disc(FromSpot(p, i) + Vector2{0, radius * 0.2f}, radius * 0.78f), tones.ground);
  }
  for (int i = 9; i < 50; ++i) brush.Fill(Disc(FromSpot(p, i), 0.005f), tones.line, 0.5f);
}

static void PaintMud(Brush& brush, Vector2 p, const Tones& tones) {
  const float slop =
      std::sin(p.x * 2 * pi + 1.4f * std::sin(p.y * 4 * pi)) * std::cos(p.y * 2 * pi + std::sin(p.x * 4 * pi));
  // Puddles lie where slop exceeds 0.3. The factor changes how steeply the value passes zero, not
  // where.
  brush.Fill((0.3f - slop) * 0.08f, tones.shade);
  for (int i = 1; i < 5; ++i) {  // paws
    const Vector2 q = Turn(FromSpot(p, i), float(i) * 70);
    brush.Fill(Disc(q, {0.032f, 0.026f}), tones.line);
    for (const float toe : {-58.f, -20.f, 20.f, 58.f})
      brush.Fill(Disc(Turn(q, toe) - Vector2{0, 0.05f}, 0.013f), tones.line);
  }
}

static void PaintLeaves(Brush& brush, Vector2 p, const Tones& tones) {
  for (int i = 0; i < 5; ++i) {
    const Vector2 q = Turn(Wrap(p - Vector2{0.2f, 0.4f} * float(i), {1, 1}), float(i * 37 % 100 - 50));
    const float leaf = Disc(q, {0.14f, 0.23f}, 1.6f);
    // The middle rib and slanting side ribs, one every 0.09; abs mirrors them to both halves.
    const float ribs = std::min(std::abs(q.x), std::abs(Wrap(q.y - std::abs(q.x) * 0.8f, 0.09f))) - 0.005f;
    brush.Fill(leaf, i % 2 ? tones.line : tones.shade);
    // The larger of two distances is where both shapes overlap, which clips the ribs to the leaf.
    brush.Fill(std::max(leaf, ribs), tones.ground, 0.8f);
  }
}

static void PaintVines(Brush& brush, Vector2 p, const Tones& tones) {
  for (const float column : {0.25f, 0.75f}) {
    // The columns are half a swing apart, so the stems sway against each other: at y = 0 they
    // stand at 0.3 and 0.7.
    const auto StemAt = [&](float y) { return column + 0.05f * std::sin((y + column) * 2 * pi); };
    brush.Fill(std::abs(p.x - StemAt(p.y)) - 0.008f, tones.shade);
    for (int i = 0; i < 6; ++i) {
      const float y = float(i) / 6, side = i % 2 ? 1.f : -1.f;
      const Vector2 q = Wrap(p - Vector2{StemAt(y) + side * 0.06f, y}, {1, 1});
      // One flower for each vine takes the place of a leaf, at different heights.
      if (i == (column < 0.5f ? 1 : 4)) brush.Fill(Star(q, 0.045f, 0.028f, 5), tones.line);
      else brush.Fill(Disc(Turn(q, side * 35), {0.062f, 0.034f}, 1.6f), tones.shade);
    }
  }
}

static void PaintGraph(Brush& brush, Vector2 p, const Tones& tones) {  // with an orbit worked out on it
  const Vector2 fine = Wrap(p, {0.1f, 0.1f}), bold = Wrap(p, {0.5f, 0.5f});
  brush.Fill(std::min(std::abs(fine.x), std::abs(fine.y)) - 0.002f, tones.shade, 0.7f);
  brush.Fill(std::min(std::abs(bold.x), std::abs(bold.y)) - 0.004f, tones.shade);
  // These two are not wrapped, so they must stay clear of the tile's borders.
  const Vector2 planet = p - Vector2{0.27f, 0.72f}, star = p - Vector2{0.75f, 0.25f};
  brush.Fill(std::abs(Disc(planet, 0.07f)) - 0.005f, tones.line);
  brush.Fill(std::abs(Disc(Turn(planet, 20), {0.14f, 0.04f})) - 0.006f, tones.line);
  brush.Fill(std::abs(Star(star, 0.07f, 0.035f, 5)) - 0.005f, rose.line);
}

int main(int count, char** arguments) {
  const Album album(count, arguments);
  const struct {
    const char* name;
    Pattern paint;
    Tones tones;
  } all[] = {{"Walls/MintSprigs", PaintSprigs, mint},
             {"Walls/RoseRibbons", PaintRibbons, rose},
             {"Walls/SkyStars", PaintStars, sky},
             {"Walls/ButterWaves", PaintWaves, butter},
             {"Walls/PlumBones", PaintBones, plum},
             {"Walls/RoseChecks", PaintChecks, rose},
             {"Floors/Planks", PaintPlanks, wood},
             {"Floors/SlateTiles", PaintTiles, slate},
             {"Floors/MossCarpet", PaintTufts, moss},
             {"Floors/RoseCarpet", PaintRoses, rose},
             {"Floors/ButterPebbles", PaintPebbles, butter},
             {"Floors/BiscuitTiles", PaintBiscuits, biscuit},
             {"Floors/StripedLawn", PaintLawn, lawn},
             {"Floors/CrazyPaving", PaintPaving, stone},
             {"Floors/CreakyBoards", PaintOldBoards, attic},
             {"Floors/MothEatenPile", PaintMothHoles, wine},
             {"Floors/WarmMud", PaintMud, mud},
             {"Floors/MoonDust", PaintCraters, moon},
             {"Walls/PipDots", PaintPips, china},
             {"Walls/SmallClouds", PaintClouds, noon},
             {"Walls/PeepingEyes", PaintEyes, dusk},
             {"Walls/BigLeaves", PaintLeaves, jungle},
             {"Walls/DanglingVines", PaintVines, glade},
             {"Walls/GraphPaper", PaintGraph, paper}};
  for (const auto& print : all) {
    const auto PaintOn = [&](Brush& brush, Vector2 p) {
      brush.Fill(-1, print.tones.ground);
      print.paint(brush, p, print.tones);
    };
    album.Add(std::string("Prints/") + print.name, Paint(size, size, {0, 0}, {1, 1}, PaintOn));
    // The sample spans -0.5 to 0.5 and is moved by half to show exactly one tile. Points outside
    // the rounded square are left unpainted, which gives the sticker a margin of 0.12 all round.
    const auto CutOut = [&](Brush& brush, Vector2 p) {
      if (Disc(p, {0.5f, 0.5f}, 9) < 0) PaintOn(brush, p + Vector2{0.5f, 0.5f});
    };
    album.Add(std::string("Samples/") + print.name,
              MakeSticker(Paint(640, 640, {-0.62f, -0.62f}, {0.62f, 0.62f}, CutOut)));
  }
}
