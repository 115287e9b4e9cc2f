#pragma once
#include <algorithm>
#include <vector>

#include "core/util/LockReason.h"
#include "engine/scene/Component.h"

/// Says whether the player may move the home's camera, on which it sits.
class PenFocus : public Component {
 public:
  /// Takes a lock, or gives it back.
  void SetInputAllowed(bool val, LockReason reason);
  bool IsInputAllowed() const { return inputLocks.empty(); }

  /// While anybody holds such a lock, the wheel does not move the camera.
  void LockScrolling() { ++scrollLocks; }
  void UnlockScrolling() { scrollLocks = std::max(scrollLocks - 1, 0); }
  bool IsScrollingLocked() const { return scrollLocks > 0; }

 private:
  std::vector<LockReason> inputLocks;
  int scrollLocks = 0;
};
