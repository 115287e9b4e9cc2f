#include "dog/mind/behaviors/DogBehaviorRoom.h"

#include "dog/mind/behaviors/TargetPointHelper.h"
#include "dog/mind/decision/DogAI.h"
#include "home/rooms/RoomBase.h"

COMPONENT(DogBehaviorRoom)

bool DogBehaviorRoom::NeedsCancel() const {
  return !associatedAI->GetTargetRoom();
}

void DogBehaviorRoom::RunAction(DogAction action) {
  using enum DogAction;
  if (action == WALK_TO_ROOM || action == WALK_TO_RANDOM_ROOM)
    TargetPointHelper::TargetRoom(*associatedDog, *associatedAI->GetTargetRoom(), WhenDone());
  else DogBehaviorBase::RunAction(action == SLEEP_IN_ROOM ? SLEEP : action);
}

void DogBehaviorRoom::FinalizeAction(DogAction action, bool naturalFinish) {
  using enum DogAction;
  if (action == WALK_TO_ROOM || action == WALK_TO_RANDOM_ROOM) TargetPointHelper::StopWalking(*associatedDog);
  else DogBehaviorBase::FinalizeAction(action == SLEEP_IN_ROOM ? SLEEP : action, naturalFinish);
}

void DogBehaviorRoom::CleanUp(bool /*naturalFinish*/) {
  associatedAI->ClearTargetRoom();
}
