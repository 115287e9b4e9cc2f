/*
 * Exchanges a dog's body for a cocoon. EachFrame passes a ready dog on to the registration once it
 * has its id. EnterCocoon spawns the cocoon where the dog is, ties it to the dog's record by id,
 * saves the dog, and only then destroys the body.
 */
#include "breeding/cocoon/CocoonController.h"

#include "breeding/cocoon/Cocoon.h"
#include "core/objects/ObjectID.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/sound/Sound.h"
#include "home/DogHome.h"
#include "home/dens/DenInteriorManager.h"
#include "player/camera/PenFocus.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(CocoonController)

/// A dog that is loaded ready says so before it has its id.
void CocoonController::EachFrame() {
  if (!needsCocoon || !object->Get<ObjectID>()) return;
  needsCocoon = false;
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (dogs && dogs->GetSaveableDogFromDog(object)) dogs->SetCocoonableDog(object);
}

bool CocoonController::EnterCocoon() {
  // Asked again, it reports success and makes no second cocoon.
  if (currentCocoon) return true;
  const auto home = GlobalIfAny<DogHome>();
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (!home || !dogs || !dogs->GetSaveableDogFromDog(object)) return false;

  DenInteriorManager::ExpelObjectFromDen(object);
  BoundingBoxComponent& box = *object->Get<BoundingBoxComponent>();
  // The dog may just have been moved out of a den, and the cocoon's place and room are both read
  // from this box.
  box.ForceUpdateBoundingBox();
  const Vector3 scale = Vector3{1, 1, 1} * object->LocalPose().scale.x;
  currentCocoon = home->TrySpawnItem(cocoon, box.GetBoxCenter(), box.GetRoomUID(false), true, scale);
  if (!currentCocoon) return false;
  Cocoon& made = *currentCocoon->Get<Cocoon>();
  made.associatedDogID = dogs->GetIDFromDog(object);
  // The body is still needed here, for its state goes into the record that alone stands for the
  // dog afterwards.
  dogs->SaveDog(object, true, true, true);

  const Vector3 middle = made.GetFocusTransform()->Position();
  Make(smokeParticles, middle)->SetLocalScale(scale * 2);
  object->world.Get<Sound>().PlayAt(cocoonSpawnSound, middle);
  // A camera that followed the dog goes over to the cocoon before the body disappears.
  if (const auto camera = PenFocus::Of(object->world); camera && camera->IsCameraFollowingObject(object)) {
    camera->ClearFollowCam(false, false, false);
    camera->RequestFollowCam(made.GetFocusTransform());
  }
  if (TutorialController::IsTutorialActive()) TutorialController::OnCocoonCreated();
  DogRegistration::SafeDestroy(object);
  return true;
}
