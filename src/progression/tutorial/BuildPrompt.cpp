#include "progression/tutorial/BuildPrompt.h"

#include "player/camera/PenFocus.h"
#include "player/hud/GUIManagerPens.h"
#include "player/placement/PlacedObjectInfo.h"
#include "progression/goals/Researchable.h"

void BuildPrompt::SetMachine(const Researchable* newResearch, Arrow newBoxArrow) {
  research = newResearch;
  boxArrow = newBoxArrow;
}

bool BuildPrompt::IsMachine(const RoomCustomizationObject* entry) const {
  return research && entry == research->roomCustomizationObjectUnlock;
}

std::vector<Ref<Object>> BuildPrompt::PlacedMachines() const {
  std::vector<Ref<Object>> machines;
  for (const auto& [id, machine] : placed)
    if (machine) machines.push_back(machine);
  return machines;
}

void BuildPrompt::Start(Callback built) {
  onBuilt = std::move(built);
  Refresh();
}

void BuildPrompt::Refresh() {
  const Ref<GUIManagerPens> hud = GlobalIfAny<GUIManagerPens>();
  if (!onBuilt || !hud) return;
  const bool isPlaced = !placed.empty(), isDecorating = hud->GetCurrentMode() == GUIMode::PLACEMENT;
  if (isPlaced && hud->GetCurrentMode() == GUIMode::PLAY) return std::exchange(onBuilt, nullptr)();
  // While the player builds or looks from afar, no room can be decorated. The knob for playing brings him back to one.
  const Ref<PenFocus> focus = PenFocus::Of(hud->object->world);
  const bool isFarAway = !isDecorating && focus && focus->IsZoomedOut();
  hud->SetPlacementArrowVis(!isPlaced && !isDecorating && !isFarAway);
  hud->SetUtilitiesArrowVis(!isPlaced && isDecorating && !isTabVisible && !isHeld);
  ((*hud).*boxArrow)(!isPlaced && isDecorating && isTabVisible);
  hud->SetPlayArrowVis(isPlaced || isFarAway);
}

void BuildPrompt::SetTabVisible(bool isVisible) {
  isTabVisible = isVisible;
  Refresh();
}

void BuildPrompt::SetHeld(const RoomCustomizationObject* entry) {
  isHeld = IsMachine(entry);
  Refresh();
}

void BuildPrompt::OnObjectPlaced(const PlacedObjectInfo& info) {
  if (!IsMachine(info.customizationRef) || !info.objectID) return;
  placed[*info.objectID] = info.objectRef;
  Refresh();
}

void BuildPrompt::OnObjectRemoved(const PlacedObjectInfo& info) {
  if (info.objectID && placed.erase(*info.objectID)) Refresh();
}
