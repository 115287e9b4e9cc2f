#pragma once
#include "engine/scene/Object.h"

class EventController;

enum class GameEvent { DOG_GIFT, TOO_MANY_EGGS, GHOST_VISITATION, GIVEN_AN_ENTIRE_DOG };

/// Something that happens in the home by itself.
class InGameEvent {
 public:
  virtual ~InGameEvent() = default;

  virtual void Update(float frameSeconds) { internalEventTimer += frameSeconds; }
  virtual void RunEvent(EventController& controller) = 0;
  virtual void StopEvent() {}

  float internalEventTimer = 0;  // seconds since it began
};

/// One of the adult dogs lays a whole heap.
class TooManyEggsEvent : public InGameEvent {
 public:
  void RunEvent(EventController& controller) override;

  Ref<Object> chosenDog;

 private:
  static constexpr int eggOverrideValueLow = 1, eggOverrideValueHigh = 15;
};
