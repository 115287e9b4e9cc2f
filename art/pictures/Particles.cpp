#include "Brush.h"
#include "engine/base/Random.h"

// What bursts are made of: white shapes, to which each particle gives its colour. A darker rim keeps them readable in
// front of anything.

static constexpr Color rim{0.72f, 0.66f, 0.72f}, shine{1, 1, 1};

using Shape = std::function<float(Vector2)>;  // the distance to it, in a square from -1 to 1

static void Add(const Album& album, const std::string& name, const Shape& shape, Vector2 light) {
  album.Add("Particles/" + name, Paint(128, 128, {-1, -1}, {1, 1}, [&](Brush& brush, Vector2 p) {
              const float distance = shape(p);
              brush.Fill(distance, rim);
              brush.Fill(distance + 0.09f, {0.93f, 0.91f, 0.93f});
              brush.Fill(std::max(distance + 0.13f, shape(p - light) + 0.2f), shine);
            }));
}

static float Note(Vector2 p) {
  const float heads = std::min(Disc(Turn(p - Vector2{-0.42f, -0.5f}, -20), {0.3f, 0.23f}),
                               Disc(Turn(p - Vector2{0.42f, -0.38f}, -20), {0.3f, 0.23f}));
  const float stems =
      std::min(Line(p, {-0.2f, -0.45f}, {-0.2f, 0.5f}, 0.09f), Line(p, {0.64f, -0.33f}, {0.64f, 0.62f}, 0.09f));
  return std::min({heads, stems, Line(p, {-0.2f, 0.52f}, {0.64f, 0.64f}, 0.15f)});
}

static float Cloud(Vector2 p) {
  float distance = Disc(p - Vector2{0, -0.12f}, 0.5f);
  for (const auto& [x, y, radius] :
       {std::tuple(-0.46f, -0.2f, 0.36f), {0.46f, -0.22f, 0.34f}, {-0.2f, 0.26f, 0.42f}, {0.28f, 0.22f, 0.36f}})
    distance = std::min(distance, Disc(p - Vector2{x, y}, radius));
  return distance;
}

static float Zed(Vector2 p) {
  return std::min({Line(p, {-0.5f, 0.58f}, {0.5f, 0.58f}, 0.22f), Line(p, {0.5f, 0.58f}, {-0.5f, -0.58f}, 0.22f),
                   Line(p, {-0.5f, -0.58f}, {0.5f, -0.58f}, 0.22f)});
}

static float Exclamation(Vector2 p) {
  return std::min(Line(p, {0, 0.6f}, {0, -0.12f}, 0.3f, 0.17f), Disc(p - Vector2{0, -0.67f}, 0.24f));
}

static float Drop(Vector2 p) {
  return Line(p, {0, -0.32f}, {0, 0.75f}, 0.52f, 0.08f);
}

/// The four swollen veins of an angry forehead.
static float Vein(Vector2 p) {
  const Vector2 corner{std::abs(p.x), std::abs(p.y)}, bend{0.32f, 0.32f};
  return std::min(Line(corner, bend, {0.76f, 0.26f}, 0.19f), Line(corner, bend, {0.26f, 0.76f}, 0.19f));
}

/// Three strokes that fan out to the left.
static float Shout(Vector2 p) {
  const Vector2 half{p.x, std::abs(p.y)};
  return std::min(Line(half, {0.3f, 0}, {-0.72f, 0}, 0.1f, 0.2f),
                  Line(half, {0.48f, 0.32f}, {-0.3f, 0.76f}, 0.1f, 0.2f));
}

/// What a television shows: snow, and a dark bar that rolls through it.
static Picture Static() {
  Random random(7);
  return Paint(48, 36, {0, 0}, {1, 1}, [&](Brush& brush, Vector2 p) {
    const float light = random.Between(0.55f, 1) * (std::abs(p.y - 0.5f) < 0.08f ? 0.55f : 1);
    brush.Fill(-1, {light * 0.88f, light * 0.96f, light});
  });
}

int main(int count, char** arguments) {
  const Album album(count, arguments);
  const Vector2 fromAbove{-0.07f, 0.1f};
  Add(
      album, "Star", [](Vector2 p) { return Star(p, 0.86f, 0.52f, 5); }, fromAbove);
  Add(
      album, "Heart", [](Vector2 p) { return Heart(p, 0.8f); }, fromAbove);
  Add(album, "Note", Note, fromAbove);
  Add(album, "Cloud", Cloud, fromAbove);
  album.Add("Particles/Static", Static());
  Add(album, "Zed", Zed, fromAbove);
  Add(album, "Exclamation", Exclamation, fromAbove);
  Add(album, "Drop", Drop, fromAbove);
  Add(album, "Vein", Vein, fromAbove);
  Add(album, "Shout", Shout, fromAbove);
}
