/*
 * Two components that set up a renderer once, one as it begins, after which it removes itself, the
 * other as it is created.
 */
#include "presentation/motion/developer/RenderSettings.h"

#include "engine/drawing/meshes/Material.h"

COMPONENT(AutoRenderEnable)
COMPONENT(FadeHelper)

void AutoRenderEnable::Begin() {
  if (const Ref<Renderer> shown = object->Get<Renderer>()) shown->Enable(enable);
  Remove();
}

void FadeHelper::Created() {
  if (!renderRef) renderRef = object->Get<MeshRenderer>();
  if (renderRef && !renderRef->materials.empty()) renderRef->Own().queue = renderQueuePosition;
}
