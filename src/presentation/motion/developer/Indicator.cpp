/*
 * Keeps an object before the UI camera at the spot where the main camera sees a thing. Each update
 * takes the thing's place into the main camera's viewport and from there into the UI camera's
 * world, then sets the drawing order. Without a thing to follow the object removes itself, so one
 * has to be set before the first update.
 */
#include "presentation/motion/developer/Indicator.h"

#include "engine/drawing/Drawing.h"
#include "presentation/gui/GUIManagerBase.h"
#include "presentation/gui/developer/ScalableUIContainer.h"

COMPONENT(Indicator)

void Indicator::AwakeBehavior() {
  mainCam = object->world.Get<Drawing>().MainCamera();
  holderRef = object->Child(0);
  uiComponentRef = object->Get<ScalableUIComponent>();
  uiCam = GUIManagerBase::UICamera();
}

void Indicator::StartBehavior() {
  Object& root = object->Root();
  root.SetPosition({root.Position().x, root.Position().y, -100});
}

void Indicator::SetFollowTarget(Ref<Object> target) {
  followTransform = target;
  if (uiComponentRef) uiComponentRef->refTransform = target;
  const Vector3 place = object->LocalPose().position;
  object->SetLocalPosition({place.x, place.y, float(defaultDepth)});
  Follow();
}

void Indicator::SetInitialPos() {
  Follow();
  // Follow returns early when a camera is missing or the thing is out of sight, so the depth is
  // set here in any case.
  UpdateDepth();
}

void Indicator::Follow() {
  if (!followTransform) return object->Remove();
  if (!mainCam || !uiCam || !uiComponentRef) return;
  const Vector3 seen = mainCam->WorldToViewport(followTransform->Position() + Vector3{0, yOffset, 0});
  if (holderRef) holderRef->Activate(seen.z > 0);
  if (seen.z <= 0) return;
  const Vector3 place = uiCam->ViewportToWorld({seen.x, seen.y, 1});
  // Only x and y follow the thing; z keeps the depth that SetFollowTarget gave it.
  object->SetPosition({place.x, place.y, object->Position().z});
  UpdateDepth();
}

int Indicator::GetDepth() const {
  // A scale of 0.5 gives -50 and one of 2 gives -200. Texts get one more than their graphics, here
  // -49 or -199.
  return int(std::lrint(-100 * (uiComponentRef ? uiComponentRef->GetDistanceScale() : 1)));
}

void Indicator::UpdateDepth() {
  const int depth = GetDepth();
  for (const Ref<Renderer>& graphic : baseGraphics)
    if (graphic) graphic->sortingOrder = depth;
  for (const Ref<Renderer>& text : baseText)
    if (text) text->sortingOrder = depth + 1;
}
