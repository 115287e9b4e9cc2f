/*
 * Shows one litter message at a time and calls back once it has gone. Each of the two entry points
 * clears what is showing, starts its own timed routine and reports a goal. Both routines take 3.5
 * seconds in all, with the message beginning to shrink after 1.5.
 */
#include "breeding/center/BreedingPenGUI.h"

#include "engine/canvas/CanvasArea.h"
#include "engine/sound/Sound.h"
#include "home/DogHome.h"
#include "home/construction/ConstructionManager.h"
#include "presentation/motion/TextScaleInOnLoad.h"
#include "progression/goals/GoalsController.h"

COMPONENT(BreedingPenGUI)

void BreedingPenGUI::Begin() {
  if (goalPopup) goalPopup->SetPosition(goalPopupPosition);
}

void BreedingPenGUI::OnTinyLitter(Callback done) {
  // Has to precede Run, because ShowMessage stops the current routine.
  ShowMessage(*tinyLitterText, tinyLitterSound);
  currentLitterTextRoutine = Run(TinyLitterTextRoutine(std::move(done)));
  GoalsController::ReportGoalEvent(GoalCondition::TINY_LITTER, 1);
}

void BreedingPenGUI::OnMassiveLitter(Callback done) {
  ShowMessage(*massiveLitterText, massiveLitterSound);
  currentLitterTextRoutine = Run(MassiveLitterTextRoutine(std::move(done)));
  GoalsController::ReportGoalEvent(GoalCondition::MASSIVE_LITTER, 1);
}

// A routine stopped here does not reach its `done`, so nobody should count on that call after
// stopping it.
void BreedingPenGUI::StopLitterRoutine() {
  currentLitterTextRoutine.Stop();
  tinyLitterText->object->Deactivate();
  massiveLitterText->object->Deactivate();
}

void BreedingPenGUI::ShowMessage(TextScaleInOnLoad& message, const std::string& sound) {
  StopLitterRoutine();
  message.object->Activate();
  message.RequestScaleIn();
  object->world.Get<Sound>().Play(sound);
}

Routine BreedingPenGUI::TinyLitterTextRoutine(Callback done) {
  co_await Seconds(1.5f);
  tinyLitterText->RequestScaleOut();
  co_await Seconds(2);
  tinyLitterText->object->Deactivate();
  done();
}

Routine BreedingPenGUI::MassiveLitterTextRoutine(Callback done) {
  static constexpr float asides[] = {0, -5, 5}, drop = 7;  // from the room's middle it would fly out of the picture
  // Needs at least one room, and takes the first as the pen.
  const Vector3 middle = DogHome::GetRoomCenter(Global<ConstructionManager>()->GetAllRooms().front());
  co_await Seconds(0.25f);
  // The bursts come 0.5, 0.75 and 1 second after the start: middle, left, right.
  for (const float aside : asides) {
    co_await Seconds(0.25f);
    Make(confettiBurst, middle + Vector3{aside, -drop, 0});
  }
  co_await Seconds(0.5f);
  massiveLitterText->RequestScaleOut();
  co_await Seconds(2);
  massiveLitterText->object->Deactivate();
  done();
}
