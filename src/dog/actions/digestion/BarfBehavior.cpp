#include "dog/actions/digestion/BarfBehavior.h"

#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/MouthController.h"
#include "engine/sound/Sound.h"
#include "progression/goals/GoalsController.h"

COMPONENT(BarfBehavior)

void BarfBehavior::RequestBarf(Callback callback) {
  if (Accept(std::move(callback), "Attempting to barf but we're already barfing.")) Start(BarfRoutine());
}

Routine BarfBehavior::BarfRoutine() {
  co_await WinceRoutine();
  particleRef->RequestBarfParticlesStart(fullMouthIndex);
  Mind().OnBarf();
  object->world.Get<Sound>().PlayAt(dogBarfSound, mouthRef->MouthPosition(0));
  Complete();
  co_await Seconds(0.5f);
  BringUp(mouthRef->MouthPosition(0), false, 1);
  GoalsController::ReportGoalEvent(GoalCondition::BARF, 1);
}
