#pragma once
#include "core/registry/Global.h"
#include "progression/events/InGameEvent.h"

/// The frame for chance events at home: a timer, which starts nothing by itself, and one current event. It lives on
/// from scene to scene, and so also remembers for the title that its warning was shown.
class EventController : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::EVENT_CONTROLLER;

  void RunEvent(GameEvent event);
  void ResetEventTrigger();

  bool HasShownWarning() const { return hasShownWarning; }
  void SetHasShownWarning() { hasShownWarning = true; }

  void Created() override;
  void EachFrame() override;

 private:
  void TickTimer();
  void TriggerRandomEvent() { ResetEventTrigger(); }

  bool hasShownWarning = false;
  float internalEventTimer = 0;                     // seconds
  float eventTriggerMin = 5, eventTriggerMax = 10;  // minutes
  float eventTriggerNext = 0;                       // minutes; 0 until it is armed
  FIELDS(hasShownWarning, internalEventTimer, eventTriggerMin, eventTriggerMax, eventTriggerNext)

  std::unique_ptr<InGameEvent> currentlyActiveEvent;
};
