#include "dog/registry/bar/DogThumbnailController.h"

#include "core/registry/ObjectRegistration.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/bar/DogThumbnail.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/canvas/CanvasArea.h"
#include "home/DogHome.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"

COMPONENT(DogThumbnailController)

void DogThumbnailController::Begin() {
  if (const auto dogs = GlobalIfAny<DogRegistration>())
    dogs->lineup.selected.Listen(this, [this](uint64_t dogID, bool) { OnDogSelected(dogID); });
}

Vector2 DogThumbnailController::PlaceOf(size_t index) const {
  return {float(int(index) % dogsPerRow) * separation.x, float(int(index) / dogsPerRow) * separation.y};
}

void DogThumbnailController::EachFrame() {
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (!dogs) return;
  for (const Ref<DogThumbnail>& thumb : currentThumbs)
    if (!dogs->lineup.Has(thumb->GetAssociatedDogID())) thumb->object->Remove();
  std::erase_if(currentThumbs, [](const Ref<DogThumbnail>& thumb) { return !thumb; });

  const std::vector<uint64_t>& ids = dogs->lineup.IDs();
  for (size_t i = 0; i < ids.size(); ++i) {
    const auto found = std::ranges::find(currentThumbs, ids[i], &DogThumbnail::GetAssociatedDogID);
    const bool isNew = found == currentThumbs.end();
    const Ref<DogThumbnail> thumb =
        isNew ? object->world.Make(thumbnailBlueprint, {}, thumbnailHolder)->Get<DogThumbnail>() : *found;
    if (isNew) {
      thumb->SetDog(ids[i], this);
      currentThumbs.push_back(thumb);
    }
    // The others slide up when one has left.
    CanvasArea& area = *thumb->object->Get<CanvasArea>();
    const Vector2 way = PlaceOf(i) - area.Position();
    const float share = isNew || way.Length() < 0.5f ? 1 : std::min(14 * object->world.clock.realFrame, 1.f);
    if (way != Vector2()) area.SetPosition(area.Position() + way * share);
  }
}

// --- the camera

void DogThumbnailController::OnDogSelected(uint64_t dogID) {
  if (const auto hand = GlobalIfAny<ObjectGrabber>()) hand->DeactivateIndicator();
  if (const auto camera = PenFocus::Of(object->world); camera && camera->FollowCamActive()) FocusOnDog(dogID);
}

void DogThumbnailController::FocusOnSelectedDog() {
  const auto camera = PenFocus::Of(object->world);
  if (!camera) return;
  if (camera->FollowCamActive()) camera->ClearFollowCam(false, true, false);
  else if (const auto dogID = Global<DogRegistration>()->GetSelectedDogID()) FocusOnDog(*dogID);
}

void DogThumbnailController::FocusOnDog(uint64_t dogID) {
  const auto dogs = Global<DogRegistration>();
  const Ref<Object> found = dogs->GetDogOrCocoonFromID(dogID);
  const SaveableDog* record = dogs->GetSaveableDogFromID(dogID);
  if (!found && record && record->inCocoon) Log::Error("No cocoon found for Dog: " + record->dogName);
  const Ref<Body> body = found ? found->GetBelow<Body>() : nullptr;
  if (!body) return;
  const auto legs = found->Get<LegController>();
  PenFocus::Of(object->world)->RequestFollowCam(legs ? legs->bodyFront : Ref(body->object));
}

void DogThumbnailController::LookAtRoomOf(uint64_t dogID) {
  const auto camera = PenFocus::Of(object->world);
  const Ref<Object> found = Global<DogRegistration>()->GetDogOrCocoonFromID(dogID);
  if (!camera || camera->FollowCamActive() || !found) return;
  if (const auto dens = found->Get<DogDenController>(); dens && dens->IsInDen())
    return camera->FocusOnDen(
        ObjectRegistration::registryRef->GetPlaceableObjectForUID(*dens->GetCurrentlyOccupiedDen()));
  const auto home = GlobalIfAny<DogHome>();
  if (const auto roomUID = home ? home->GetRoomUIDForDog(found) : std::nullopt)
    camera->SetLastFocusedRoom(*roomUID, false, true);
}
