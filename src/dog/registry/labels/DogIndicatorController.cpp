/*
 * Picks each frame what stands over the dog and passes it to a DogIndicatorPens that is made on
 * first need. Commands just store an answer and start a timer, which EachFrame counts down.
 * Learned changes go through a queue instead: one routine shows them in turn, and while the queue
 * holds anything EachFrame keeps the other parts hidden.
 */
#include "dog/registry/labels/DogIndicatorController.h"

#include "core/objects/ObjectID.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/labels/DogIndicatorPens.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/sound/Sound.h"
#include "home/DogHome.h"
#include "player/ring/ObjectIndicatorManager.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"

COMPONENT(DogIndicatorController)

/// Null for a dog that is not the player's, or not complete.
static const SaveableDog* RecordOf(Object& dog) {
  const auto dogs = GlobalIfAny<DogRegistration>();
  return dogs && dog.Get<ObjectID>() ? dogs->GetSaveableDogFromDog(&dog) : nullptr;
}

DogIndicatorPens& DogIndicatorController::Indicator() {
  if (!currentIndicator) {
    currentIndicator = object->world.Make(dogIndicatorBlueprint)->GetBelow<DogIndicatorPens>();
    currentIndicator->SetDog(object);
  }
  return *currentIndicator;
}

void DogIndicatorController::Disabled() {
  // The pens may sit below the root of what was made, so the whole tree is removed from its root.
  if (currentIndicator) currentIndicator->object->Root().Remove();
  OnCommandFinished();
}

bool DogIndicatorController::IsSelected() const {
  const SaveableDog* record = RecordOf(*object);
  return record && Global<DogRegistration>()->GetSelectedDogID() == record->dogID;
}

/// A new wish is heard. It keeps out of the way of the dog's ring, and of who builds or decorates.
bool DogIndicatorController::WantsCocoon() {
  const bool isReady = object->Get<DoggyBrain>()->IsReadyForCocoon() && RecordOf(*object);
  // The sound plays in the frame in which the dog becomes ready, not in the ones after it. The
  // flag is updated before the early returns below, so a wish that begins in build mode is heard
  // then, and not again when the bubble appears.
  if (!std::exchange(wasReadyForCocoon, isReady) && isReady)
    object->world.Get<Sound>().PlayAt(cocoonIconSound, object->Get<LegController>()->bodyFront->Position());
  const auto home = GlobalIfAny<DogHome>();
  if (!isReady || (home && home->IsInBuildMode())) return false;
  const auto rings = GlobalIfAny<ObjectIndicatorManager>();
  return !rings || !rings->IsContextMenuActiveForObject(object);
}

void DogIndicatorController::EachFrame() {
  // Learning or a lock silences the rest, an answer displaces the bubble, and the bubble displaces
  // the name. An answer and the name can show together.
  const bool isQuiet = uiLocked || !reinforcementRequests.empty();
  const bool showsAnswer = !isQuiet && currentIndicatorTimer > 0;
  // WantsCocoon stands first because it must run in every frame: it also tracks readiness and
  // plays the sound. Behind a false condition it would be skipped.
  const bool showsBubble = WantsCocoon() && !isQuiet && !showsAnswer;
  const bool showsName = !isQuiet && !showsBubble && GetIndicatorStatus();
  // Time runs down only while the answer shows, so one that is held back keeps its full seconds.
  // When it ends, the mark on the floor goes too.
  if (showsAnswer && (currentIndicatorTimer -= FrameSeconds()) <= 0) OnCommandFinished();
  // A dog with nothing to show gets no pens. Once they exist, the code goes on, so that parts no
  // longer wanted are hidden.
  if (!currentIndicator && !showsAnswer && !showsBubble && !showsName) return;

  DogIndicatorPens& indicator = Indicator();
  indicator.ShowAnswer(showsAnswer ? answer : "");
  if (showsBubble) indicator.ShowThoughtBubble(IsSelected());
  else indicator.HideThoughtBubble();
  if (!showsName) return indicator.HideNameTag();
  const SaveableDog* record = RecordOf(*object);
  const DoggyBrain& brain = *object->Get<DoggyBrain>();
  indicator.ShowNameTag(record ? record->dogName : "",
                        brain.IsGhost() ? ScriptLocalization::GUI::GUI_AGE_GHOST()
                                        : DoggyBrain::GetReadableNameForDogAge(brain.GetCurrentDogAge()),
                        IsSelected());
}

// --- commands

void DogIndicatorController::ShowAnswer(const std::string& text) {
  answer = text;
  currentIndicatorTimer = indicatorTimer;
  if (currentIndicator) currentIndicator->ShowAnswer("");  // so that the same answer pops up again
}

void DogIndicatorController::OnCommandObeyed(const std::string& commandName, std::optional<Vector3> location) {
  ShowAnswer(commandName);
  if (!location) return;
  // Takes away the mark of an earlier command before the new one replaces its reference. The
  // answer's timer is not touched.
  OnCommandFinished();
  locationCircle = Make(locationCircleBlueprint, *location);
}

void DogIndicatorController::OnCommandIgnored(const std::string& customString) {
  ShowAnswer(customString.empty() ? ScriptLocalization::BehaviorsAndCommands::CMND_FAIL() : customString);
}

void DogIndicatorController::OnCommandFinished() {
  if (locationCircle) locationCircle->Remove();
}

// --- learning

void DogIndicatorController::OnPropertyReinforced(const std::string& property, float oldPercentage,
                                                  float newPercentage) {
  if (property.empty()) return;
  reinforcementRequests.push_back({property, oldPercentage, newPercentage});
  // A size of 1 means that the queue was empty and no routine is running. With more, the running
  // one will get to this request.
  if (reinforcementRequests.size() == 1) Run(ReinforcementDisplayRoutine());
}

Routine DogIndicatorController::ReinforcementDisplayRoutine() {
  while (!reinforcementRequests.empty()) {
    const ReinforcementRequest request = reinforcementRequests.front();
    // Only reaching an end counts: 0.9 to 1 reports a goal event, 1 to 1 does not.
    if (request.oldPercentage < 1 && request.newPercentage >= 1)
      GoalsController::ReportGoalEvent(GoalCondition::MAX_POSITIVE_REINFORCEMENT, 1);
    else if (request.oldPercentage > 0 && request.newPercentage <= 0)
      GoalsController::ReportGoalEvent(GoalCondition::MAX_NEGATIVE_REINFORCEMENT, 1);
    // An answer still on show is cut short and does not come back after the meter.
    if (std::exchange(currentIndicatorTimer, 0.f) > 0) OnCommandFinished();

    const Running shown = Indicator().ShowReinforcement(request);
    co_await shown.End();
    // Removed only after it was shown, as a filled queue is what keeps EachFrame quiet and stops a
    // second routine.
    reinforcementRequests.pop_front();
  }
}
