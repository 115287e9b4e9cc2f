#include "dog/body/skin/DogCreaseController.h"

#include "dog/body/hub/LegController.h"
#include "dog/genome/looks/DogLooks.h"

COMPONENT(DogCreaseController)

void DogCreaseController::Created() {
  const LegController& hub = *object->Get<LegController>();
  frontTransform = hub.bodyFront;
  backTransform = hub.bodyBack;
}

/// A dog has its material when its looks are done.
bool DogCreaseController::FindMaterial() {
  if (skinMat) return true;
  const Ref<DogLooks> looks = topCreaseMap ? object->Get<DogLooks>() : nullptr;
  skinMat = looks ? looks->GetBodyMainMaterial() : nullptr;
  if (!skinMat) return false;
  skinMat->crease = topCreaseMap;
  skinMat->secondCrease = leftCreaseMap;
  SetCapCreaseValue(0, true);
  SetSideCreaseValue(0, true);
  return true;
}

void DogCreaseController::SetCapCreaseValue(float value, bool force) {
  if (!skinMat || (value == currentCapCreaseValue && !force)) return;
  skinMat->creaseDepth = currentCapCreaseValue = value;
}

void DogCreaseController::SetSideCreaseValue(float value, bool force) {
  if (!skinMat || (value == currentSideCreaseValue && !force)) return;
  skinMat->secondCreaseDepth = currentSideCreaseValue = value;
}

namespace {

/// How deep a bend between two directions folds the skin, as a share, and its sign about an axis: 0 for a small bend.
struct Fold {
  float depth = 0, side = 0;
  Fold(Vector3 front, Vector3 back, Vector3 axis, float least, float most) {
    const float bend = std::acos(std::clamp(Dot(front, back), -1.f, 1.f)) * (180 / pi);
    if (bend < least) return;
    depth = (std::min(bend, most) - least) / (most - least);
    side = Dot(Cross(front, back), axis);
  }
};

}  // namespace

void DogCreaseController::EachFrame() {
  if (!frontTransform || !backTransform || !FindMaterial()) return;
  constexpr Vector3 up{0, 1, 0}, forward{0, 0, 1};
  const Quaternion front = frontTransform->Rotation(), back = backTransform->Rotation();

  const Fold cap(front * up, back * up, front * forward, capAngleMin, capAngleMax);
  if (cap.side != 0) {
    const CreaseType type = cap.side > 0 ? CreaseType::TOP : CreaseType::BOTTOM;
    if (std::exchange(capCreaseType, type) != type)
      skinMat->crease = type == CreaseType::TOP ? topCreaseMap : botCreaseMap;
  }
  SetCapCreaseValue(capCreaseMaxVal * cap.depth);

  const Fold bend(front * forward, back * forward, front * up, sideAngleMin, sideAngleMax);
  if (bend.side != 0) {
    const CreaseType type = bend.side > 0 ? CreaseType::LEFT : CreaseType::RIGHT;
    if (std::exchange(sideCreaseType, type) != type)
      skinMat->secondCrease = type == CreaseType::LEFT ? leftCreaseMap : rightCreaseMap;
  }
  SetSideCreaseValue(sideCreaseMaxVal * bend.depth);
}
