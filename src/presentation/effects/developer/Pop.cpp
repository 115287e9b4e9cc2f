#include "presentation/effects/developer/Pop.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/RaycastUtil.h"
#include "engine/physics/Contact.h"

COMPONENT(Pop)

void Pop::Begin() {
  inchwormRef = Global<Inchworm>();
}

void Pop::Touched(const Contact& contact) {
  if (currentEase || !inchwormRef || contact.relativeVelocity.y > popForce) return;
  if (contact.other.object->Root().layer == Layers::stageLayer) return;
  Object& root = object->Root();
  const Vector3 size = root.LocalPose().scale;
  root.SetLocalScale(size * popScale);
  currentEase = inchwormRef->RequestEaseToScale(
      &root, size, popTime,
      {.easeStyle = Inchworm::EaseStyle::ElasticOut, .callback = [this] { currentEase = nullptr; }});
}

void Pop::CancelEase() {
  if (currentEase && inchwormRef) inchwormRef->CancelAndFinishEase(currentEase);
  currentEase = nullptr;
}

void Pop::Removed() {
  CancelEase();
}
