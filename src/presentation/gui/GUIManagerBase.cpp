/*
 * Sets the size of the UI camera and works out, in its units, how much it shows. That size is half
 * the visible height, so heights are read back as twice the size, and widths follow from a ratio.
 */
#include "presentation/gui/GUIManagerBase.h"

#include "core/registry/ObjectRegistration.h"
#include "engine/drawing/Drawing.h"

COMPONENT(GUIManagerBase)

void GUIManagerBase::Initialize() {
  UI_Cam = GlobalIfAny<Camera>(GlobalObject::UI_CAMERA);
  UpdateOrthoSize();
}

void GUIManagerBase::UpdateOrthoSize() {
  // With the present constants, 1152 / (100 / 1) / 2 = 5.76, so the camera sees 11.52 units from
  // top to bottom.
  if (UI_Cam) UI_Cam->size = targetScreenResolution.y / (imagePPU / baseGUIScale) / 2;
}

Ref<Camera> GUIManagerBase::UICamera() {
  return Global<Camera>(GlobalObject::UI_CAMERA);
}

Vector2 GUIManagerBase::GetAbsoluteScreenSize() {
  return ObjectRegistration::registryRef->object->world.Get<Drawing>().ScreenSize();
}

Vector2 GUIManagerBase::GetAspectFromXY(float x, float y) {
  const Ref<Camera> camera = UICamera();
  const float height = camera ? 2 * camera->size : 0;
  return {x / y * height, height};
}

Vector2 GUIManagerBase::GetAspectSize() {
  const Vector2 screen = GetAbsoluteScreenSize();
  return GetAspectFromXY(screen.x, screen.y);
}

Vector2 GUIManagerBase::GetIdealAspectSize() {
  return GetAspectFromXY(aspectX, aspectY);
}

Vector2 GUIManagerBase::ClampToIdealAspect(Vector2 size) {
  const auto [width, height] = size;
  const float ratio = aspectX / aspectY;
  if (std::abs(width / height / ratio - 1) < 1e-6f) return size;
  // 20 by 10 is too wide and becomes about 17.8 by 10; 10 by 10 is too narrow and becomes 10 by
  // 5.625.
  return width < height * ratio ? Vector2{width, width / ratio} : Vector2{height * ratio, height};
}
