#include "player/placement/screens/PlacementWorldspaceGUI.h"

#include "home/rooms/RoomBase.h"
#include "player/placement/PlacementMode.h"

COMPONENT(PlacementWorldspaceGUI)

/// None unless it stands in the room that is being decorated.
static PlacementMode::Info RecordOf(Ref<Object> thing) {
  const Ref<PlacementMode> mode = PlacementMode::Current();
  const Ref<RoomBase> room = mode ? mode->GetCurrentPlacementRoom() : nullptr;
  return room ? room->GetPlacedObjectInfoForObject(thing, false) : nullptr;
}

void PlacementWorldspaceGUI::OnEditButtonClicked() {
  if (const auto info = RecordOf(followTransform))
    PlacementMode::Current()->SelectObject(info, PlacementMode::SubMode::EDIT_SELECTED);
}

void PlacementWorldspaceGUI::OnMoveButtonClicked() {
  if (const auto info = RecordOf(followTransform)) PlacementMode::Current()->SelectObject(info);
}

void PlacementWorldspaceGUI::OnDestroyButtonClicked() {
  if (const auto info = RecordOf(followTransform)) PlacementMode::Current()->DestroyObject(info);
}
