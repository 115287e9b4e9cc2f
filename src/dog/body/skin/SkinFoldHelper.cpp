#include "dog/body/skin/SkinFoldHelper.h"

#include "dog/body/hub/LegController.h"
#include "dog/genome/looks/DogLooks.h"

COMPONENT(SkinFoldHelper)

void SkinFoldHelper::Created() {
  const LegController& hub = *object->Get<LegController>();
  frontTransform = hub.bodyFront;
  backTransform = hub.bodyBack;
}

static Vector3 Right(const Object& segment) {
  return segment.Rotation() * Vector3{1, 0, 0};
}

Vector3 SkinFoldHelper::GetFrontCenter() const {
  return frontTransform->Position() - Right(*frontTransform) * (0.5f * frontTransform->LocalPose().scale.x);
}
Vector3 SkinFoldHelper::GetBackCenter() const {
  return backTransform->Position() + Right(*backTransform) * (0.5f * backTransform->LocalPose().scale.x);
}

void SkinFoldHelper::EachFrame() {
  if (!frontTransform || !backTransform) return;
  if (!skinMat) {
    const Ref<DogLooks> looks = object->Get<DogLooks>();
    const Ref<MeshRenderer> renderer = looks && looks->looksUpdated ? looks->bodyRenderer : nullptr;
    if (!renderer || renderer->materials.size() < 3 || !renderer->materials[2]) return;
    renderer->Own(2);
    skinMat = renderer->materials[2];
  }
  const auto Tell = [this](const char* name, Vector3 value) {
    skinMat->Set(name, Color{value.x, value.y, value.z, 0});
  };
  Tell("_FrontVector", -Right(*frontTransform));
  Tell("_BackVector", Right(*backTransform));
  Tell("_FrontPos", GetFrontCenter());
  Tell("_BackPos", GetBackCenter());
}
