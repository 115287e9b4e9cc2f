#include "player/hud/GUIManagerPens.h"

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

void GUIManagerPens::RegisterNewPopup(LockReason reason, bool stomp, PopupStompRequest stompRequest) {
  if (const PopupStompRequest close = stomp ? std::exchange(currentStompRequest, nullptr) : nullptr) close();
  if (currentPopup != LockReason::NONE) {
    Log::Error("Attempting to double-add popups!");
    Log::Error("Current popup: " + NameOf(currentPopup));
    Log::Error("New popup: " + NameOf(reason));
  }
  currentPopup = reason;
  currentStompRequest = std::move(stompRequest);
}

void GUIManagerPens::ClearPopupRegistration(LockReason reason) {
  if (reason != currentPopup)
    Log::Error("Attempting to remove popup Lockreason: " + NameOf(reason) +
               " but the current lock doesn't match and is: " + NameOf(currentPopup));
  currentStompRequest = nullptr;
  currentPopup = LockReason::NONE;
}
