#include "player/camera/PenFocus.h"

#include "engine/scene/Scene.h"

COMPONENT(PenFocus)

void PenFocus::SetInputAllowed(bool val, LockReason reason) {
  if (val) std::erase(inputLocks, reason);
  else if (std::ranges::count(inputLocks, reason))
    Log::Error(
        "Attempting to double-add an input lock reason. This will result in issues when trying to remove the locks "
        "later on.");
  else inputLocks.push_back(reason);
}
