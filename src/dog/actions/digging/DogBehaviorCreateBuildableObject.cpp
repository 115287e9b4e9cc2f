/*
 * Runs the reserving and creating steps of a den or a hole through DogDenController and keeps the
 * site between them. A successful reservation stores the site here, the create step reads it back,
 * and ReleaseSite gives everything up on clean-up or removal.
 */
#include "dog/actions/digging/DogBehaviorCreateBuildableObject.h"

#include "dog/actions/digging/DogDenController.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/scene/World.h"
#include "home/dens/DogDenManager.h"
#include "home/rooms/RoomBase.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(DogBehaviorCreateBuildableObject)

bool DogBehaviorCreateBuildableObject::InternalStartConditionsMet() const {
  return !TutorialController::IsTutorialActive() && DogBehaviorBase::InternalStartConditionsMet();
}

void DogBehaviorCreateBuildableObject::RunAction(DogAction action) {
  // Taken before the step runs, since a step that finds no place interrupts the dog.
  const Callback done = WhenDone();
  DogDenController& digger = The<DogDenController>();
  switch (action) {
    case DogAction::RESERVE_DEN_AREA: digger.ReserveDenArea(*this); break;
    case DogAction::CREATE_DEN: digger.CreateDen(*this); break;
    case DogAction::RESERVE_HOLE_AREA: digger.ReserveHoleArea(*this); break;
    case DogAction::CREATE_HOLE: digger.CreateHole(*this); break;
    // Returns without calling done, which is left to the base class for its own actions.
    default: return DogBehaviorBase::RunAction(action);
  }
  done();
}

void DogBehaviorCreateBuildableObject::StoreRoomCustomizationObject(const Site& site, bool clearingDenArea) {
  storedSite = site;
  // Remembered so that the tiles can be released later without asking the AI.
  diggerID = associatedAI->GetDogID();
  temporaryFocusTarget = object->world.Make("Digging Focus");
  temporaryFocusTarget->SetPosition(storedPosition);
  // A hole marks no room, so other dogs may still clear a den site there.
  if (!clearingDenArea) return;
  markedRoomUID = site.room->GetUID();
  DogDenManager::RegisterDogClearingArea(*markedRoomUID);
}

Ref<Object> DogBehaviorCreateBuildableObject::RepositionFocusTarget(Vector3 centerPos) {
  if (temporaryFocusTarget) temporaryFocusTarget->SetPosition(centerPos);
  return temporaryFocusTarget;
}

void DogBehaviorCreateBuildableObject::ReleaseSite() {
  if (temporaryFocusTarget) temporaryFocusTarget->Remove();
  if (storedSite.room) storedSite.room->ReleaseAllTilesDogHasReservedForPlacement(diggerID);
  if (markedRoomUID) DogDenManager::UnregisterDogClearingArea(*markedRoomUID);
  // Clearing the site and the room mark keeps a second call, from Removed after CleanUp, from
  // releasing them twice.
  storedSite = {};
  markedRoomUID.reset();
  storedGridSquare.reset();
}
