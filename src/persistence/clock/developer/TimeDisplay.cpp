/*
 * Shows the clock's time every frame and offers the skip that suits the part of the day. Entering
 * a new part swaps the buttons. A skip takes the tutorial arrow away and calls its callback before
 * the clock jumps.
 */
#include "persistence/clock/developer/TimeDisplay.h"

#include "persistence/clock/GlobalClock.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(TimeDisplay)

std::string TimeDisplay::GetFormattedHourAndMinute(int hour, int minute) {
  const auto Refuse = [](const std::string& what, int value) {
    Log::Error("Invalid " + what + " " + std::to_string(value) + " submitted for formatting!");
    return "00";
  };
  if (minute < 0 || minute > 59) return Refuse("minute", minute);
  if (hour < 0 || hour > 23) return Refuse("hour", hour);
  // Hour 0 gives (0 + 11) % 12 + 1 = 12, and hour 13 gives 1.
  return std::to_string((hour + 11) % 12 + 1) + (minute < 10 ? ":0" : ":") + std::to_string(minute) +
         (hour < 12 ? " AM" : " PM");
}

void TimeDisplay::Created() {
  cycle->entered.Listen(this, [this](ClockState state) { OnEntered(state); });
  cycle->advancing.Listen(this, [this] { CheckTutorialTimeAdvancementCallback(); });
}

void TimeDisplay::RequestTutorialArrow(Callback callback) {
  tutorialCallback = std::move(callback);
  tutorialArrowGraphic->Activate();
}

void TimeDisplay::CheckTutorialTimeAdvancementCallback() {
  tutorialArrowGraphic->Deactivate();
  // Cleared before the call, so it runs once and may itself ask for a new arrow.
  if (const Callback callback = std::exchange(tutorialCallback, nullptr)) callback();
}

void TimeDisplay::OnEntered(ClockState state) {
  using enum ClockState;
  if (state != HOME_EVENING && state != HOME_NIGHT && state != HOME_MORNING) return;
  // After all are off, evening turns on the night button and night the morning button; morning
  // leaves none on.
  for (const Ref<Object>& button : buttons->Children()) button->Deactivate();
  nightButton->Activate(state == HOME_EVENING);
  morningButton->Activate(state == HOME_NIGHT);
}

void TimeDisplay::EachFrame() {
  const TimeSpan time = Global<GlobalClock>()->GetCurrentTimespan();
  timeText->text = GetFormattedHourAndMinute(time.hours, time.minutes);
  const float hours = float(time.hours) + (float(time.minutes) + time.seconds / 60) / 60;
  // The dial turns once a day, not twice: 6:00 gives -90 degrees.
  timeCircle->SetLocalRotation(Quaternion::About({0, 0, 1}, -360 * hours / 24));
  for (const Ref<Object>& button : buttons->Children())
    button->Get<KitPiece>()->isUsable = cycle->IsTimeAdvancementAllowed();
}
