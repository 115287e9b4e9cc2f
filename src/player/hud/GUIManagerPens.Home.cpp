// What the HUD asks of the home, the dogs and the clock.
#include "player/hud/GUIManagerPens.h"
#include "engine/scene/Scene.h"

// Stand-in: these wait for the home's modes, the selection of dogs and the pause.
void GUIManagerPens::LeaveBuildMode() {}
void GUIManagerPens::LeaveSubModes() {}
void GUIManagerPens::SetPaused(bool, LockReason) {}
void GUIManagerPens::SelectDogsByKeys() {}
void GUIManagerPens::OnInstantPenEditButtonPressed() {}
