#include "engine/canvas/SafeArea.h"

#include "engine/canvas/CanvasArea.h"
#include "engine/input/Window.h"
#include "engine/scene/Scene.h"

COMPONENT(SafeArea)

void SafeArea::Fit() {
  const Window* window = Window::Current();
  const Ref<CanvasArea> area = object->Get<CanvasArea>();
  if (!window || !area) return;
  const Vector2 scale{1 / float(window->Width()), 1 / float(window->Height())};
  const Rect safe = window->SafeArea();
  area->SetAnchors({safe.low * scale, safe.high * scale});
}
