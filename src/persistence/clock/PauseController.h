#pragma once
#include "core/registry/Global.h"
#include "core/util/LockReason.h"

/// Pausing is a flag, not a speed: what ages, hungers or counts down asks for it and waits, while physics, tweens and
/// the clock go on. The game is paused as long as any reason is left.
class PauseController : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::GLOBAL_CLOCK;

  /// False in a scene that cannot be paused.
  static bool IsGamePaused();
  bool IsPaused() const { return isPaused; }

  /// A reason counts once, however often it is given.
  void RequestPause(LockReason reason);
  void RequestUnpause(LockReason reason);
  void OnSceneChanged();

  // These leave the reasons as they are.
  void PauseGame() { isPaused = true; }
  void UnpauseGame() { isPaused = false; }

 private:
  bool isPaused = false;
  FIELDS(isPaused)

  std::vector<LockReason> pauseReasons;
};
