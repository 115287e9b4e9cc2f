#include "player/GUIManagerPens.h"

COMPONENT(GUIManagerPens)

void GUIManagerPens::SetGUIInteractiveStatus(bool status, LockReason reason) {
  if (status) std::erase(interactivityLocks, reason);
  else if (std::ranges::count(interactivityLocks, reason))
    Log::Error(
        "Attempting to double-add a gui lock reason. This will result in issues when trying to remove the locks later "
        "on.");
  else interactivityLocks.push_back(reason);
  GUIInteractiveStatus = interactivityLocks.empty();
}
