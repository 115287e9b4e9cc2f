/*
 * Draws evenly spaced dashes around a rectangle with round corners. A distance along the outline
 * becomes two points, one on each side of the line, and the points at both ends of a dash bound
 * the part of a single outlined panel that is painted for it.
 */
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
  const auto Across = [&](float way) -> std::pair<Vector2, Vector2> {
    const Vector2 corners[] = {{inner.x, inner.y}, {-inner.x, inner.y}, {-inner.x, -inner.y}, {inner.x, -inner.y}};
    for (int side = 0;; ++side) {
      const float straight = 2 * (side % 2 ? inner.x : inner.y);
      // The last side takes all that is left, so a distance beyond the full outline still ends the
      // loop.
      if (side < 3 && way > straight + bend) {
        way -= straight + bend;
        continue;
      }
      // With square corners bend is 0, and the lower limit keeps the division finite.
      const float angle = (float(side) + std::max(way - straight, 0.f) / std::max(bend, 1e-3f)) * pi / 2;
      const Vector2 outwards{std::cos(angle), std::sin(angle)}, along{-outwards.y, outwards.x};
      const Vector2 at = area.Centre() + corners[side] + outwards * round - along * std::max(straight - way, 0.f);
      return {at - outwards * width, at + outwards * width};
    }
  };

  // Each is a piece of one closed line, and so bends with it.
  const Vector2 beyond{width / 2, width / 2};
  const Rect line{area.low - beyond, area.high + beyond};
  flat.LayOn(object->WorldPose());
  // Rounding down widens the gaps instead of squeezing them: an outline of 559 with steps of 30
  // gets 18 dashes, 31 apart.
  const int count = std::max(int(around / (length + gap)), 1);
  for (int i = 0; i < count; ++i) {
    const float way = around * float(i) / float(count);
    const auto from = Across(way), to = Across(way + length);
    flat.PanelPart(line, {from.first, from.second, to.first, to.second}, {.color = ShownColor()}, round + width / 2, 0,
                   width);
  }
}
