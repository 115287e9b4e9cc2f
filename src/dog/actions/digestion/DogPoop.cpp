#include "dog/actions/digestion/DogPoop.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/roster/DogRegistration.h"
#include "presentation/motion/Easing.h"
#include "progression/goals/GoalsController.h"

COMPONENT(DogPoop)

static constexpr float speckScale = 0.1f, swellTime = 1;

/// Not by a tween, under whose pivot it would not be the root of anything that a dog could go for.
Routine DogPoop::GrowRoutine(float scale) {
  const Ref<BoundingBoxComponent> box = object->GetOrAdd<BoundingBoxComponent>();
  const std::optional<uint64_t> room = box->GetRoomUID(true, true);
  for (float time = 0; time < swellTime; time += StepSeconds()) {
    object->SetLocalScale(Vector3{1, 1, 1} *
                          Easing::GetEaseOutElasticValue(time, speckScale, speckScale - scale, swellTime));
    if (room) box->MoveInsideRoom(*room);
    co_await NextStep();
  }
  object->SetLocalScale({scale, scale, scale});
}

void DogPoop::CleanUp() {
  GoalsController::ReportGoalEvent(GoalCondition::CLEAN_POOP, 1);
  DogRegistration::SafeDestroy(object, false);
}
