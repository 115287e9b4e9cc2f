/*
 * Watches the clock's hour and acts when it enters another part of the day. Night starts a routine
 * that sends the dogs into cocoons; morning starts one that hatches the cocoons one after another
 * and then moves the clock to the start of work. Both hold a time lock while they run. Skips go
 * through Advance, which signals first and then sets the clock.
 */
#include "persistence/clock/developer/DayCycle.h"

#include "breeding/cocoon/Cocoon.h"
#include "breeding/cocoon/CocoonController.h"
#include "core/registry/TagGrabber.h"
#include "dog/registry/roster/DogRegistration.h"
#include "persistence/clock/GlobalClock.h"
#include "player/camera/PenFocus.h"
#include "player/hud/GUIManagerPens.h"

COMPONENT(DayCycle)

ClockState DayCycle::StateForHour(int hour) {
  if (hour == homeMorningHourStart) return ClockState::HOME_MORNING;
  if (hour >= workStartHour && hour < workEndHour) return ClockState::WORK_HOURS;
  if (hour == workEndHour) return ClockState::WORK_END;
  if (hour == homeEveningHour) return ClockState::HOME_EVENING;
  // The hours in between, such as 8, 19 and 21 to 6, count as TRANSITIONING.
  return hour == homeNightHourStart ? ClockState::HOME_NIGHT : ClockState::TRANSITIONING;
}

void DayCycle::JumpTo(int hour, int daysLater) {
  GlobalClock& clock = *Global<GlobalClock>();
  TimeSpan time{0, 0, hour, clock.GetDay() + daysLater, clock.GetMonth(), clock.GetYear()};
  // A skip from day 30 gives day 31, which is carried into day 1 of the next month.
  time.ResolveTime();
  clock.SetCurrentTimespan(time);
}

void DayCycle::SetTimeAdvancementAllowed(bool isAllowed, TimeLockReason lockReason) {
  if (isAllowed) timeLocks.erase(lockReason);
  else timeLocks.insert(lockReason);
}

void DayCycle::Advance(int hour, int daysLater) {
  advancing();
  JumpTo(hour, daysLater);
}

void DayCycle::AdvanceToDayAtHome() {
  // The comparison counts as 0 or 1 day: at 21:00 the next 7:00 is tomorrow, at 3:00 it is today.
  Advance(homeMorningHourStart, Global<GlobalClock>()->GetHour() >= homeMorningHourStart);
}

void DayCycle::EachFrame() {
  const ClockState state = StateForHour(Global<GlobalClock>()->GetHour());
  // The new state is stored in the same step, so each change is announced once.
  if (state == std::exchange(currentClockState, state)) return;
  if (state == ClockState::HOME_NIGHT && !currentNightEase) currentNightEase = Run(NightEase());
  if (state == ClockState::HOME_MORNING && !currentDayEase) currentDayEase = Run(DayEase());
  entered(state);
}

Routine DayCycle::NightEase() {
  SetTimeAdvancementAllowed(false, TimeLockReason::NIGHT_EASE);
  co_await Seconds(1);
  // A ghost has no record to hatch from.
  const std::vector<Ref<Object>> dogs = Global<DogRegistration>()->GetAllInWorldOwnedDogs(false);
  for (const Ref<Object>& dog : dogs) {
    co_await Seconds(object->world.random.Between(0.1f, 0.5f));
    // The dog may have gone during the wait.
    if (dog) dog->Get<CocoonController>()->EnterCocoon();
  }
  SetTimeAdvancementAllowed(true, TimeLockReason::NIGHT_EASE);
}

Routine DayCycle::DayEase() {
  SetTimeAdvancementAllowed(false, TimeLockReason::DAY_EASE);
  const Ref<GUIManagerPens> hud = Global<GUIManagerPens>();
  hud->DisableBG(LockReason::COCOON_HATCHING, false, true);
  co_await Seconds(1);
  const std::vector<Ref<Object>> cocoons = TagGrabber::GetObjectsForTag(TagsEnum::COCOON);
  for (const Ref<Object>& cocoon : cocoons)
    if (cocoon) co_await SubHatchRoutine(cocoon->Get<Cocoon>());
  co_await Seconds(1);
  // Calls JumpTo directly, so the advancing signal is not raised for a step that the player did
  // not choose.
  JumpTo(workStartHour);
  SetTimeAdvancementAllowed(true, TimeLockReason::DAY_EASE);
  hud->EnableBG(LockReason::COCOON_HATCHING);
}

/// The cocoon opens its screen by itself, and hatches until that is closed.
Routine DayCycle::SubHatchRoutine(Ref<Cocoon> cocoon) {
  const Ref<DogRegistration> dogs = Global<DogRegistration>();
  const Ref<PenFocus> camera = PenFocus::Of(object->world);
  while (dogs->AnyDogHatching()) co_await NextFrame();
  // The cocoon may have gone while another one hatched.
  if (!cocoon) co_return;
  camera->RequestCocoonHatchCam(cocoon->object);
  cocoon->StartHatchRoutine();
  while (dogs->AnyDogHatching() && cocoon && !cocoon->hasRequestedHatchling) co_await NextFrame();
  co_await Seconds(2);
  // The camera may be let go while the hatching still goes on; the last wait holds the next cocoon
  // back until it is over.
  camera->ClearFollowCam(false, false, true);
  while (dogs->AnyDogHatching()) co_await NextFrame();
}
