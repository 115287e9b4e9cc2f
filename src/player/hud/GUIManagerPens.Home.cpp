// What the HUD asks of the home.
#include "player/hud/GUIManagerPens.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"
#include "player/camera/PenFocus.h"
#include "player/placement/ObjectPlacementManager.h"

// Without a home, or outside build mode, this does nothing, so CloseEverything can call it in any
// mode.
void GUIManagerPens::LeaveBuildMode() {
  if (const auto home = GlobalIfAny<DogHome>(); home && home->IsInBuildMode()) home->RequestExitBuildMode();
}

// Pop-ups that ask the player something call this first, so that they don't open over a
// half-finished construction or placement step. In the other modes it changes nothing.
void GUIManagerPens::LeaveSubModes() {
  if (currentGUIMode == GUIMode::CONSTRUCT)
    Global<ConstructionManager>()->SetSubMode(ConstructionManager::SubMode::STANDARD);
  if (currentGUIMode == GUIMode::PLACEMENT) ObjectPlacementManager::ReturnToIdle();
}

void GUIManagerPens::OnInstantPenEditButtonPressed() {
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  Ref<Object> room = focus ? focus->GetFocusedRoom() : nullptr;
  // A focused object, such as a dog, stands in for its room when no room has the focus itself.
  if (!room && focus) room = focus->GetRoomForFocusedObject();
  if (!room || !room->Get<RoomBase>()) return Log::Info("这里导致没进去");
  const auto construction = Global<ConstructionManager>();
  if (construction->IsInPlacementMode()) {
    LeaveBuildMode();
    Log::Info("这里导致没进去2");
  }
  // Build mode is requested before the construction manager is pointed at the room by its UID.
  Global<DogHome>()->RequestEnterBuildMode(false);
  construction->SetConstructionMode(ConstructionManager::CurrentMode::PLACEMENT, room->Get<RoomBase>()->GetUID(), true,
                                    false);
}
