#include "persistence/title/TitleCamera.h"

#include "engine/input/Input.h"

COMPONENT(TitleCamera)

void TitleCamera::EachFrame() {
  const Vector2 pointer = object->world.Get<Input>().PointerInView();
  const float x = std::clamp(pointer.x, 0.f, 1.f), y = std::clamp(pointer.y, 0.f, 1.f);
  object->SetLocalRotation(Quaternion::FromAngles({rotMov.x * (y - 0.5f), rotMov.y * (0.5f - x), rotMov.z * -0.5f}));
}
