#include "player/hud/GoalCompletePopup.h"

#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "presentation/motion/Easing.h"

COMPONENT(GoalCompletePopup)

void GoalCompletePopup::Created() {
  card->Deactivate();
}

void GoalCompletePopup::Show(const std::string& goalName) {
  goalNameText->text = goalName;
  showing.Stop();
  showing = Run(GoalCompleteRoutine());
}

Routine GoalCompletePopup::GoalCompleteRoutine() {
  static constexpr float distance = 150, easeInTime = 0.5f, holdTime = 2, easeOutTime = 1;
  object->world.Get<Sound>().Play(goalCompleteSound, {.delay = easeInTime / 2});
  card->Activate();
  for (float t = 0; t < easeInTime; t += FrameSeconds()) {
    card->SetLocalPosition({0, distance - Easing::GetEaseOutElasticValue(t, 0, -distance, easeInTime), 0});
    co_await NextFrame();
  }
  card->SetLocalPosition({});
  co_await Seconds(holdTime);
  for (float t = 0; t < easeOutTime; t += FrameSeconds()) {
    card->SetLocalPosition({0, Easing::GetEaseInElasticValue(t, 0, -distance, easeOutTime), 0});
    co_await NextFrame();
  }
  card->SetLocalPosition({0, distance, 0});
  card->Deactivate();
  co_await NextFrame();
}
