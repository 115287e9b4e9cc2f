#include "dog/mind/behaviors/DogBehaviorReserve.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/mind/behaviors/TargetPointHelper.h"
#include "dog/mind/decision/DogAI.h"
#include "home/rooms/RoomBase.h"

COMPONENT(DogBehaviorReserve)

bool DogBehaviorReserve::NeedsCancel() const {
  return !associatedAI->GetTargetReservableObject();
}

void DogBehaviorReserve::StartBehavior() {
  if (!flipReservationRequirements) associatedAI->GetTargetReservableObject()->ReserveObject(associatedAI->GetDogID());
  DogBehaviorBase::StartBehavior();
}

void DogBehaviorReserve::RunAction(DogAction action) {
  ReservableObject& reservable = *associatedAI->GetTargetReservableObject();
  switch (action) {
    case DogAction::WALK_TO_ROOM: {
      const Ref<BoundingBoxComponent> box = reservable.object->GetAbove<BoundingBoxComponent>();
      const Ref<RoomBase> room = box ? box->GetCurrentRoom(false) : nullptr;
      return room ? TargetPointHelper::TargetRoom(*associatedDog, *room, WhenDone()) : Interrupt();
    }
    case DogAction::WALK_TO_RESERVABLE_OBJECT:
      return TargetPointHelper::TargetGivenPoint(*associatedDog, reservable.GetTargetTransform(), WhenDone(),
                                                 {.targetReservableType = targetReservableType});
    case DogAction::RUN_RESERVABLE_BEHAVIOR: return reservable.OnConfirm(associatedAI->GetDogID(), WhenDone());
    default: return DogBehaviorBase::RunAction(action);
  }
}

void DogBehaviorReserve::FinalizeAction(DogAction action, bool naturalFinish) {
  switch (action) {
    case DogAction::WALK_TO_ROOM:
    case DogAction::WALK_TO_RESERVABLE_OBJECT: return TargetPointHelper::StopWalking(*associatedDog);
    case DogAction::RUN_RESERVABLE_BEHAVIOR: {
      const Ref<ReservableObject> reservable = associatedAI->GetTargetReservableObject();
      const uint64_t dogID = associatedAI->GetDogID();
      if (reservable && reservable->IsDogUsingObject(dogID)) reservable->ReleaseObject(dogID);
      return;
    }
    default: return DogBehaviorBase::FinalizeAction(action, naturalFinish);
  }
}

void DogBehaviorReserve::CleanUp(bool /*naturalFinish*/) {
  associatedAI->ClearTargetReservableObject();
}
