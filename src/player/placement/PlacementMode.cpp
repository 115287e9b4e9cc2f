#include "player/placement/ObjectPlacementManager.h"

// Stand-in: the player cannot decorate yet.
void ObjectPlacementManager::OnEnterPlacementMode(RoomBase&, bool) {}
void ObjectPlacementManager::OnExitPlacementMode() {}
void ObjectPlacementManager::HandlePlacementModeInput() {}
void ObjectPlacementManager::ReturnToIdle() {}
bool ObjectPlacementManager::IsInPlacementMode() {
  return false;
}
