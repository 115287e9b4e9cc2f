#include "presentation/kit/Stitches.h"

#include "engine/scene/Scene.h"

COMPONENT(Stitches)

void Stitches::Draw(Flat& flat) {
  if (area.IsEmpty()) return;
  const Vector2 half = area.Size() * 0.5f;
  const float round = std::min({radius, half.x, half.y}), bend = round * pi / 2;
  const Vector2 inner = half - Vector2{round, round};
  const float around = 4 * (inner.x + inner.y + bend);

  // Each side is followed by a corner, against the clock from the lower end of the right side.
  const auto At = [&](float way) {
    const Vector2 corners[] = {{inner.x, inner.y}, {-inner.x, inner.y}, {-inner.x, -inner.y}, {inner.x, -inner.y}};
    for (int side = 0;; ++side) {
      const float straight = 2 * (side % 2 ? inner.x : inner.y);
      if (side < 3 && way > straight + bend) {
        way -= straight + bend;
        continue;
      }
      const float angle = (float(side) + std::max(way - straight, 0.f) / std::max(bend, 1e-3f)) * pi / 2;
      const Vector2 outwards{std::cos(angle), std::sin(angle)}, along{-outwards.y, outwards.x};
      return area.Centre() + corners[side] + outwards * round - along * std::max(straight - way, 0.f);
    }
  };

  const Flat::Sheet sheet(object->WorldPose());
  const int count = std::max(int(around / (length + gap)), 1);
  for (int i = 0; i < count; ++i) {
    const float way = around * float(i) / float(count);
    const Vector2 from = At(way), to = At(way + length), along = (to - from) * (1 / (to - from).Length());
    flat.LayOn(
        {sheet.At(from), sheet.right * along.x + sheet.up * along.y, sheet.up * along.x - sheet.right * along.y});
    flat.Panel({{0, -width / 2}, {length, width / 2}}, {.color = ShownColor()}, width / 2);
  }
}
