/*
 * Counts the seconds at home outside the tutorial and updates the current event each frame. When
 * the time is up, the timer is only armed anew; events start through RunEvent.
 */
#include "progression/events/EventController.h"

#include "persistence/scenes/SceneManagerBase.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(EventController)

void EventController::Created() {
  // The event goes with the scene, whose objects it may refer to.
  object->world.sceneUnloaded.Listen(this, [this](const std::string&) { currentlyActiveEvent.reset(); });
}

void EventController::EachFrame() {
  TickTimer();
  if (currentlyActiveEvent) currentlyActiveEvent->Update(FrameSeconds());
}

void EventController::TickTimer() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  if (TutorialController::IsTutorialActive() || !scene || scene->GetGameMode() != GameMode::HOME) return;
  // Unarmed, the test below would be met at once, as its limit would be 0 * 60. Armed with 5, it
  // is met after 300 seconds.
  if (eventTriggerNext <= 0) ResetEventTrigger();
  internalEventTimer += FrameSeconds();
  if (internalEventTimer >= eventTriggerNext * 60) TriggerRandomEvent();
}

void EventController::ResetEventTrigger() {
  internalEventTimer = 0;
  eventTriggerNext = object->world.random.Between(eventTriggerMin, eventTriggerMax);
}

void EventController::RunEvent(GameEvent event) {
  if (event != GameEvent::TOO_MANY_EGGS) return Log::Error("No implementation for event: " + NameOf(event));
  currentlyActiveEvent = std::make_unique<TooManyEggsEvent>();
  currentlyActiveEvent->RunEvent(*this);
}
