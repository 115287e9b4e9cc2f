#include "engine/canvas/Image.h"

#include "engine/canvas/CanvasArea.h"
#include "engine/scene/Scene.h"

COMPONENT(Image)

void Image::Draw(Flat& flat) {
  const Color shown = ShownColor();
  if (shown.a <= 0 || area.IsEmpty()) return;
  if (texture && edges.left + edges.low + edges.right + edges.high > 0) return DrawSlices(flat, shown);

  Rect whole = area;
  if (keepsShape && texture) {
    const Vector2 size = Vector2{float(texture->Width()), float(texture->Height())} * part.Size();
    const float scale = std::min(area.Size().x / size.x, area.Size().y / size.y);
    whole = {area.Centre() - size * (scale / 2), area.Centre() + size * (scale / 2)};
  }
  Flat::Paint paint{.color = shown, .texture = texture.get(), .part = part, .isSilhouette = isSilhouette};
  const float filled = std::clamp(amount, 0.f, 1.f);
  if (filled == 0) return;
  if (filled < 1 && fill == Fill::Clockwise) return DrawSector(flat, whole, paint);
  const Vector2 share = fill == Fill::Up ? Vector2{1, filled} : Vector2{filled, 1};
  whole.high = whole.low + whole.Size() * (filled < 1 ? share : Vector2{1, 1});
  if (filled < 1) paint.part.high = part.low + part.Size() * share;
  flat.Panel(whole, paint, radius, soft, ring);
}

/// From twelve o'clock on, one triangle for each stretch of the rectangle's edge.
void Image::DrawSector(Flat& flat, const Rect& whole, const Flat::Paint& paint) const {
  const Vector2 centre = whole.Centre(), half = whole.Size() * 0.5f;
  const float end = std::clamp(amount, 0.f, 1.f) * 2 * pi, corner = std::atan2(half.x, half.y);
  const auto OnEdge = [&](float angle) {
    const Vector2 way{std::sin(angle), std::cos(angle)};
    const float reach = std::min(half.x / std::max(std::abs(way.x), 1e-6f), half.y / std::max(std::abs(way.y), 1e-6f));
    return centre + way * reach;
  };
  float from = 0;
  for (const float turn : {corner, pi - corner, pi + corner, 2 * pi - corner, 2 * pi}) {
    const float to = std::min(turn, end);
    if (to <= from) break;
    flat.PanelPart(whole, {centre, OnEdge(from), OnEdge(to), OnEdge(to)}, paint, radius, soft, ring);
    from = to;
  }
}

void Image::DrawSlices(Flat& flat, Color shown) const {
  const Vector2 pixels{float(texture->Width()), float(texture->Height())};
  const Vector2 size = area.Size();
  // In a small area the edges shrink together.
  const float fit = std::min(
      {edgeScale, size.x / std::max(edges.left + edges.right, 1.f), size.y / std::max(edges.low + edges.high, 1.f)});
  const float x[] = {area.low.x, area.low.x + edges.left * fit, area.high.x - edges.right * fit, area.high.x};
  const float y[] = {area.low.y, area.low.y + edges.low * fit, area.high.y - edges.high * fit, area.high.y};
  const float u[] = {part.low.x, part.low.x + edges.left / pixels.x, part.high.x - edges.right / pixels.x, part.high.x};
  const float v[] = {part.low.y, part.low.y + edges.low / pixels.y, part.high.y - edges.high / pixels.y, part.high.y};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      const Rect slice{{x[column], y[row]}, {x[column + 1], y[row + 1]}};
      const Rect seen{{u[column], v[row]}, {u[column + 1], v[row + 1]}};
      if (!slice.IsEmpty()) flat.Panel(slice, {.color = shown, .texture = texture.get(), .part = seen});
    }
}
