#include "Brush.h"

// Folds of the skin at a dog's waist, as normal maps that lie on its coat: red is the slope along the trunk, green the
// one round it. Each map shows the folds on one side of the body; the game fades it in as the body bends that way.

static constexpr int size = 256;
static constexpr float waist = 0.25f;  // along the picture, whose left half covers the trunk

/// How deep the skin is folded in, with the folds round the height `side` of the picture.
static float Depth(Vector2 p, float side) {
  const float round = Wrap(p.y - side, 1), fade = std::exp(-round * round / 0.022f);
  float depth = 0;
  for (const int fold : {-1, 0, 1}) {
    const float bend = 0.5f * round * round * float(fold);  // the outer folds run towards each other
    const float away = (p.x - waist - 0.035f * float(fold) + bend) / 0.0085f;
    depth += (fold ? 0.65f : 1) * std::exp(-away * away);
  }
  return depth * fade;
}

static Picture PaintFolds(float side) {
  return Paint(size, size, {0, 0}, {1, 1}, [&](Brush& brush, Vector2 p) {
    constexpr float step = 0.5f / size, steepness = 0.011f;
    const float alongTrunk = Depth(p + Vector2{step, 0}, side) - Depth(p - Vector2{step, 0}, side);
    const float roundTrunk = Depth(p + Vector2{0, step}, side) - Depth(p - Vector2{0, step}, side);
    const Vector3 normal = Vector3{alongTrunk, roundTrunk, 2 * step / steepness}.Normalized();
    brush.color = {normal.x * 0.5f + 0.5f, normal.y * 0.5f + 0.5f, normal.z * 0.5f + 0.5f, 1};
  });
}

int main(int count, char** arguments) {
  const Album album(count, arguments);
  album.Add("DogTextures/creases/top", PaintFolds(0.625f));
  album.Add("DogTextures/creases/bottom", PaintFolds(0.125f));
  album.Add("DogTextures/creases/left", PaintFolds(0.875f));
  album.Add("DogTextures/creases/right", PaintFolds(0.375f));
}
