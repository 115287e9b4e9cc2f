/*
 * Draws its area as one panel, tinted by the shown colour times the material's.
 */
#include "presentation/gui/ScreenShape.h"

#include "engine/scene/Scene.h"

COMPONENT(ScreenShape)

void ScreenShape::Draw(Flat& flat) {
  const Flat::Paint paint{.color = ShownColor() * material.color, .texture = material.texture.get()};
  flat.Panel(Area(), paint, radius);
}
