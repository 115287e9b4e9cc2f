#include "presentation/gui/developer/ScreenShape.h"

#include "engine/scene/Scene.h"

COMPONENT(ScreenShape)

void ScreenShape::Draw(Flat& flat) {
  const Flat::Paint paint{.color = ShownColor() * material.color, .texture = material.texture.get()};
  if (paint.texture && material.tile > 0) DrawTiles(flat, paint);
  else flat.Panel(Area(), paint, radius);
}

/// From the middle outwards, so that both sides end alike.
void ScreenShape::DrawTiles(Flat& flat, Flat::Paint paint) const {
  const Vector3 size = object->Scale();
  const auto CutsOf = [&](float length) {  // where tiles end, from the middle, in tiles
    const float half = std::min(std::abs(length) / material.tile / 2, 50.f);
    std::vector<float> cuts{-half};
    for (float cut = std::ceil(-half); cut < half; ++cut)
      if (cut > -half) cuts.push_back(cut);
    cuts.push_back(half);
    return cuts;
  };
  const std::vector<float> columns = CutsOf(size.x), rows = CutsOf(size.y);
  const float width = 2 * columns.back(), height = 2 * rows.back();
  if (width <= 0 || height <= 0) return;
  for (size_t x = 1; x < columns.size(); ++x)
    for (size_t y = 1; y < rows.size(); ++y) {
      const Vector2 low{columns[x - 1], rows[y - 1]}, high{columns[x], rows[y]};
      const Vector2 tile{std::floor(low.x), std::floor(low.y)}, whole{1 / width, 1 / height};
      paint.part = {low - tile, high - tile};
      flat.Panel({low * whole, high * whole}, paint);
    }
}
