#include "Brush.h"
#include "engine/base/Random.h"

// The stamps from which the coat patterns of dogs are put together. Only their opacity counts; the genome gives the
// colour. A stamp of a splotch or tile is square, with the size that its folder names.

static const std::string folder = "DogTextures/bodyPatterns/";
static constexpr Vector2 low{-1, -1}, high{1, 1};

using Shape = std::function<float(Vector2)>;  // the distance to it, in a square from -1 to 1

/// Writes the stamps of one folder, named so that they are listed in this order.
static void AddAll(const Album& album, const std::string& name, int size, const std::vector<Shape>& shapes) {
  for (size_t i = 0; i < shapes.size(); ++i) {
    const Picture picture =
        Paint(size, size, low, high, [&](Brush& brush, Vector2 p) { brush.Fill(shapes[i](p), white); });
    album.Add(folder + name + "/" + char('a' + i), picture);
  }
}

// --- splotches

/// A spot with an uneven rim; its lobes differ from seed to seed.
static Shape Blot(uint64_t seed, float radius, float unevenness, Vector2 stretch = {1, 1}) {
  Random random(seed);
  std::vector<Vector2> waves;  // strength and turn, for three lobes and up
  for (int i = 0; i < 4; ++i) waves.push_back({random.Between(0.3f, 1) / float(i + 2), random.Between(0, 2 * pi)});
  return [=](Vector2 p) {
    const Vector2 q{p.x / stretch.x, p.y / stretch.y};
    const float angle = std::atan2(q.y, q.x);
    float rim = radius;
    for (size_t i = 0; i < waves.size(); ++i)
      rim += unevenness * waves[i].x * std::sin(float(i + 2) * angle + waves[i].y);
    return q.Length() - rim;
  };
}

/// Several blots of different sizes that touch or nearly so.
static Shape Cluster(uint64_t seed, int count) {
  Random random(seed);
  std::vector<std::pair<Vector2, float>> spots;
  for (int i = 0; i < count; ++i) {
    const float radius = random.Between(0.2f, 0.46f) * (i ? 0.85f : 1.25f);
    const Vector2 place = Turn({random.Between(0.1f, 0.92f - radius), 0}, float(i) * 137.5f + random.Between(-20, 20));
    spots.push_back({i ? place : place * 0.3f, radius});
  }
  return [=](Vector2 p) {
    float distance = 1e9f;
    for (const auto& [place, radius] : spots) {
      const float own = Disc(p - place, radius), seam = std::max(0.14f - std::abs(own - distance), 0.f);
      distance = std::min(distance, own) - seam * seam / 0.56f;
    }
    return distance;
  };
}

static void AddSplotches(const Album& album) {
  AddAll(album, "spots/10x10", 10,
         {[](Vector2 p) { return Disc(p, 0.75f); },
          [](Vector2 p) {
            return Disc(p, {0.85f, 0.5f});
          },
          [](Vector2 p) {
            return Disc(Turn(p, 35), {0.9f, 0.45f});
          },
          [](Vector2 p) {
            return Disc(p, {0.6f, 0.6f}, 1.3f);
          }});
  const std::vector<Shape> spots{Blot(3, 0.8f, 0.16f),  Blot(5, 0.72f, 0.2f, {1.2f, 0.85f}),
                                 Cluster(2, 4),         Blot(11, 0.6f, 0.24f, {0.95f, 1.35f}),
                                 Cluster(9, 6),         Blot(17, 0.85f, 0.1f),
                                 Blot(23, 0.66f, 0.3f), Cluster(14, 3)};
  AddAll(album, "spots/64x64", 64, spots);
  AddAll(album, "spots/128x128", 128, {spots[0], spots[2], spots[4], spots[6], spots[1], spots[7]});
  AddAll(album, "spots/256x256", 256, {Blot(31, 0.7f, 0.2f), Cluster(27, 7), Blot(37, 0.64f, 0.3f), Cluster(40, 9)});
}

// --- tiles: each stands in the gap between four others, so nothing may reach further than 0.64 from the middle

static void AddTiles(const Album& album) {
  const std::vector<Shape> spots{[](Vector2 p) { return Disc(p, 0.52f); }, [](Vector2 p) { return Disc(p, 0.44f); },
                                 [](Vector2 p) {
                                   return Disc(p, {0.56f, 0.46f});
                                 },
                                 [](Vector2 p) { return Disc(p, 0.36f); }};
  AddAll(album, "repeating/spots/64x64", 64, spots);

  const auto Rosette = [](int petals, float gap, float turn) {  // a broken ring round a small dot
    return [=](Vector2 p) {
      const float angle = std::atan2(p.y, p.x) + turn * pi / 180, step = 2 * pi / float(petals);
      const float wave = 0.04f * std::sin(3 * angle), ring = std::abs(p.Length() - 0.45f - wave) - 0.13f;
      const float opening = gap - std::abs(Wrap(angle, step)) * p.Length();
      return std::min(std::max(ring, opening), Disc(p - Vector2{0.03f, -0.02f}, 0.14f));
    };
  };
  const std::vector<Shape> rosettes{Rosette(3, 0.07f, 10), Rosette(2, 0.09f, 50), Rosette(4, 0.06f, 25),
                                    Rosette(3, 0.11f, 75), Rosette(1, 0.16f, 130)};
  AddAll(album, "repeating/leapords/64x64", 64, rosettes);
  AddAll(album, "repeating/leapords/128x128", 128, rosettes);

  AddAll(album, "repeating/hearts/64x64", 64,
         {[](Vector2 p) { return Heart(p, 0.56f); }, [](Vector2 p) { return Heart(Turn(p, 18), 0.5f); },
          [](Vector2 p) { return Heart(Turn(p, -18), 0.5f); },
          [](Vector2 p) {
            return std::max(Heart(p, 0.58f), -Heart(p - Vector2{0, 0.01f}, 0.34f));
          }});

  const auto Squiggle = [](Vector2 p) {
    const float x = std::clamp(p.x, -0.52f, 0.52f);
    return Vector2{p.x - x, p.y - 0.17f * std::sin(x * 9)}.Length() * 0.8f - 0.1f;
  };
  const auto Zigzag = [](Vector2 p) {
    const float x = std::clamp(p.x, -0.5f, 0.5f);
    return Vector2{p.x - x, p.y - 0.9f * std::abs(Wrap(x, 0.5f)) + 0.11f}.Length() * 0.75f - 0.085f;
  };
  const auto Wedge = [](Vector2 p) {
    const float sides = std::abs(p.x) * 0.87f + p.y * 0.5f - 0.26f;
    return std::max(sides, -p.y - 0.32f) - 0.04f;
  };
  const auto Cross = [](Vector2 p) {
    const Vector2 q = Turn(p, 20);
    return std::min(Line(q, {-0.38f, 0}, {0.38f, 0}, 0.11f), Line(q, {0, -0.38f}, {0, 0.38f}, 0.11f));
  };
  const auto Halfmoon = [](Vector2 p) {
    const Vector2 q = Turn(p, -30);
    return std::max(Disc(q, 0.5f), -q.y);
  };
  const std::vector<Shape> shapes{Squiggle, Wedge, Zigzag, Cross, Halfmoon};
  AddAll(album, "repeating/90s/64x64", 64, shapes);
  AddAll(album, "repeating/90s/128x128", 128, shapes);

  const auto Ring = [](float radius, float width) {
    return [=](Vector2 p) { return std::abs(Disc(p, radius)) - width; };
  };
  const auto Target = [](Vector2 p) { return std::min(std::abs(Disc(p, 0.5f)) - 0.07f, Disc(p, 0.22f)); };
  AddAll(album, "repeating/circles/64x64", 64, {Ring(0.42f, 0.12f), Target, Ring(0.46f, 0.07f), Ring(0.3f, 0.12f)});
}

// --- stripes: run from the upper to the lower border of their stamps, where they stand left, in the middle or right

/// How a stripe may look inside its stamp; it always has the same width where stamps meet.
struct Stripe {
  float bulge = 0;  // thicker or thinner in the middle
  float wave = 0;   // sways to one side
  float gap = 0;    // half of the opening in its middle
  float thorn = 0;  // reaches out to one side
};
static constexpr Stripe stripes[] = {{},
                                     {.bulge = 0.2f},
                                     {.bulge = -0.16f, .wave = 0.08f},
                                     {.gap = 0.16f},
                                     {.thorn = 0.42f},
                                     {.bulge = 0.05f, .wave = -0.12f}};

static void AddStripes(const Album& album) {
  constexpr int width = 48, height = 64;
  constexpr float tall = float(height) / width, left = -0.4f, thickness = 0.36f;

  const auto AddFolder = [&](const char* name, float top, float bottom, bool isCap) {
    for (size_t i = 0; i < std::size(stripes); ++i) {
      const Stripe& stripe = stripes[i];
      const auto Paint = [&](Brush& brush, Vector2 p) {
        const float down = std::clamp((tall - p.y) / (2 * tall), 0.f, 1.f);
        const float hump = std::sin(pi * down) * std::sin(pi * down);  // flat at both borders
        const float middle = Mix(top, bottom, down * down * (3 - 2 * down)) + stripe.wave * hump;
        float half = thickness + stripe.bulge * hump * (isCap ? 0.5f : 1);
        if (isCap) {  // tapers to a round tip
          const float tip = 0.62f + 0.05f * float(i % 4), share = std::clamp(down / tip, 0.f, 1.f);
          half = down < tip ? half * std::sqrt(std::max(1 - share * share, 0.f)) : -1;
        }
        float distance = std::abs(p.x - middle) - half;
        if (!isCap) {
          distance = std::max(distance, stripe.gap > 0 ? stripe.gap - std::abs(p.y - (p.x - middle) * 0.5f) : -1);
          if (stripe.thorn > 0)
            distance = std::min(distance, Line(p, {middle, 0}, {middle + stripe.thorn, 0.3f}, 0.2f, 0.03f));
        }
        brush.Fill(distance, white);
      };
      album.Add(folder + "stripes/" + name + "/" + char('a' + i),
                ::Paint(width, height, {-1, -tall}, {1, tall}, Paint));
    }
  };
  AddFolder("Caps_Left", left, 0.5f * left, true);
  AddFolder("Caps_Mid", 0, 0.08f, true);
  AddFolder("Segs_Left_Left", left, left, false);
  AddFolder("Segs_Left_Mid", left, 0, false);
  AddFolder("Segs_Left_Right", left, -left, false);
  AddFolder("Segs_Mid_Mid", 0, 0, false);
}

int main(int count, char** arguments) {
  const Album album(count, arguments);
  AddSplotches(album);
  AddStripes(album);
  AddTiles(album);
}
