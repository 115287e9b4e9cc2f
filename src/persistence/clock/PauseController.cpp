/*
 * Keeps the game paused while at least one requested reason is held. The first reason pauses and
 * giving back the last one unpauses; giving back a reason that is not held changes nothing. A
 * scene change drops them all.
 */
#include "persistence/clock/PauseController.h"

COMPONENT(PauseController)

bool PauseController::IsGamePaused() {
  const auto pause = GlobalIfAny<PauseController>();
  return pause && pause->isPaused;
}

void PauseController::RequestPause(LockReason reason) {
  if (std::ranges::count(pauseReasons, reason)) return Log::Info("试图出于某种原因两次暂停游戏: " + NameOf(reason));
  pauseReasons.push_back(reason);
  if (pauseReasons.size() == 1) PauseGame();
}

void PauseController::RequestUnpause(LockReason reason) {
  if (std::erase(pauseReasons, reason) && pauseReasons.empty()) UnpauseGame();
}

void PauseController::OnSceneChanged() {
  pauseReasons.clear();
  UnpauseGame();
}
