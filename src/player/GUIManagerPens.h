#pragma once
#include "core/LockReason.h"
#include "engine/scene/Component.h"

enum class GUIMode { PLAY };

/// What the player sees in front of the home. So far it only keeps its locks.
class GUIManagerPens : public Component {
 public:
  GUIMode currentGUIMode = GUIMode::PLAY;
  bool GUIInteractiveStatus = true;  // while nobody locks it

  void SetGUIInteractiveStatus(bool status, LockReason reason);
  void ShowPauseMenu() { isPauseMenuShown = true; }
  bool isPauseMenuShown = false;

 private:
  std::vector<LockReason> interactivityLocks;
};
