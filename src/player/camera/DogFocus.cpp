#include "player/camera/DogFocus.h"

#include "engine/scene/Scene.h"
#include "player/camera/FocusPlaces.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"

COMPONENT(DogFocus)

void DogFocus::EachFrame() {
  const Ref<PenFocus> focus = object->Get<PenFocus>();
  if (frozen || !focus || customFocusObj) return;
  const auto hand = GlobalIfAny<ObjectGrabber>();
  if (DOFOptionEnabled && focus->FollowCamActive()) SelectNewDog(&focus->GetFollowTarget()->Root());
  else if (DOFOptionEnabled && hand && hand->carryingDog) SelectNewDog(hand->GetGrabbedObject());
  else ClearDog();
}

void DogFocus::SelectNewDog(Ref<Object> dog) {
  const Ref<Object> candidate = FocusPlaces::FollowPointOf(dog);
  if (candidate && candidate != selectedDog) selectedDog = selectedDog ? nullptr : candidate;
}

void DogFocus::SetCustomFocusTarget(Ref<Object> target) {
  ClearDog();
  SelectNewDog(target);
  customFocusObj = target;
}
