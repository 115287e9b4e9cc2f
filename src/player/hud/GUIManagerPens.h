#pragma once
#include "core/registry/Global.h"
#include "core/util/LockReason.h"
#include "engine/scene/Routine.h"
#include "presentation/gui/GUIManagerBase.h"

enum class GUIMode { PLAY };

/// What the player sees in front of the home. So far it only keeps its locks.
class GUIManagerPens : public GUIManagerBase {
 public:
  static constexpr GlobalObject slot = GlobalObject::GUI;

  GUIMode currentGUIMode = GUIMode::PLAY;
  bool GUIInteractiveStatus = true;  // while nobody locks it

  void SetGUIInteractiveStatus(bool status, LockReason reason);

  /// One pop-up at a time has the player's attention. One that stomps asks the one before to close, by the call that it
  /// left for that.
  using PopupStompRequest = Callback;
  void RegisterNewPopup(LockReason reason, bool stomp = false, PopupStompRequest stompRequest = {});
  void ClearPopupRegistration(LockReason reason);

  void ShowPauseMenu() { isPauseMenuShown = true; }
  bool isPauseMenuShown = false;

 private:
  std::vector<LockReason> interactivityLocks;
  LockReason currentPopup = LockReason::NONE;
  PopupStompRequest currentStompRequest;
};
