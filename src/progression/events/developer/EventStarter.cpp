#include "progression/events/EventController.h"

/// Starts an event by its name, which the game never does: call Events EventStarter.RunEvent TOO_MANY_EGGS.
class EventStarter : public Component {
  void RunEvent(const std::string& name) {
    if (const auto event = ValueOf<GameEvent>(name)) Global<EventController>()->RunEvent(*event);
    else Log::Error("No event is called " + name + ".");
  }
  CALLS(RunEvent)
};

COMPONENT(EventStarter)
