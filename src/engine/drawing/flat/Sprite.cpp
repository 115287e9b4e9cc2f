/*
 * Derives a sprite's rectangle in metres from its texture, part, scale and pivot, and uses that
 * same rectangle for bounds and drawing.
 */
#include "engine/drawing/flat/Sprite.h"

#include "engine/scene/Scene.h"

COMPONENT(SpriteRenderer)

Vector2 Sprite::Size() const {
  if (!texture || !(pixelsPerMetre > 0)) return {};
  return Vector2{float(texture->Width()), float(texture->Height())} * part.Size() * (1 / pixelsPerMetre);
}

Rect SpriteRenderer::Area() const {
  // A sprite of 2 by 1 metres with pivot (0.5, 0) spans (-1, 0) to (1, 1).
  const Vector2 size = sprite.Size(), low = size * sprite.pivot * -1;
  return {low, low + size};
}

std::optional<Box> SpriteRenderer::Bounds() {
  const auto [low, high] = Area();
  return Outward(object->WorldPose(), Box::FromCorners({low.x, low.y, 0}, {high.x, high.y, 0}));
}

void SpriteRenderer::Draw(Flat& flat) {
  if (!sprite) return;
  Rect part = sprite.part;
  // Only the texture's part is turned round; the area and its pivot stay.
  if (isMirrored) std::swap(part.low.x, part.high.x);
  flat.Panel(Area(), {.color = ShownColor(), .texture = sprite.texture.get(), .part = part});
}
