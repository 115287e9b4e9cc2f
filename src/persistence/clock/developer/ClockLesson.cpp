#include "engine/scene/IfHere.h"
#include "persistence/clock/developer/TimeDisplay.h"

/// Has the player skip some time: an arrow leads to the buttons of the clock, which then rest until the lesson is over.
class ClockLesson : public Component {
  void Teach() {
    clock->RequestTutorialArrow(IfHere(this, [this] {
      isLearnt = true;
      clock->object->Get<DayCycle>()->SetTimeAdvancementAllowed(false, TimeLockReason::TUTORIAL);
    }));
  }
  void Finish() { clock->object->Get<DayCycle>()->SetTimeAdvancementAllowed(true, TimeLockReason::TUTORIAL); }
  CALLS(Teach, Finish)

  Ref<TimeDisplay> clock;
  bool isLearnt = false;
  FIELDS(clock, isLearnt)
};

COMPONENT(ClockLesson)
