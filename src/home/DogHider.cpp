#include "home/DogHider.h"

#include "core/objects/OOBDestroy.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Body.h"
#include "player/camera/PenFocus.h"

static void Freeze(Object& dog, bool isFrozen) {
  if (const auto guard = dog.Get<OOBDestroy>()) guard->canDestroy = !isFrozen;
  for (const Ref<Body>& body : dog.GetAllBelow<Body>()) {
    body->isKinematic = isFrozen;
    body->detection = isFrozen ? Detection::ContinuousSpeculative : Detection::Continuous;
  }
}

bool DogHider::IsDogHidden(Ref<Object> dog) {
  return dog && std::ranges::count(currentlyHiddenDogs, dog, &Hidden::dog);
}

void DogHider::HideDog(uint64_t dogID) {
  const Ref<Object> dog = Global<DogRegistration>()->GetDogFromID(dogID);
  if (!dog || IsDogHidden(dog)) return;
  if (const auto camera = PenFocus::Of(dog->world); camera && camera->IsCameraFollowingObject(dog))
    camera->ClearFollowCam();
  currentlyHiddenDogs.push_back({dog, dog->Position()});
  Freeze(*dog, true);
  SpaceDogs();
}

void DogHider::UnhideDog(uint64_t dogID, Vector3 movedBy) {
  const Ref<Object> dog = Global<DogRegistration>()->GetDogFromID(dogID);
  if (!IsDogHidden(dog)) return;
  const auto hidden = std::ranges::find(currentlyHiddenDogs, dog, &Hidden::dog);
  dog->SetPosition(hidden->originalPosition + movedBy);
  if (const auto box = dog->Get<BoundingBoxComponent>()) box->ForceUpdateBoundingBox();  // its room may go right now
  Freeze(*dog, false);
  currentlyHiddenDogs.erase(hidden);
  SpaceDogs();
}

void DogHider::SpaceDogs() {
  static constexpr Vector3 startingHideLocation{10000, 10000, 10000}, spacing{10, 10, 10};
  std::erase_if(currentlyHiddenDogs, [](const Hidden& hidden) { return !hidden.dog; });
  for (size_t i = 0; i < currentlyHiddenDogs.size(); ++i)
    currentlyHiddenDogs[i].dog->SetPosition(startingHideLocation + spacing * float(i));
}
