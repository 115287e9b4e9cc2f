#pragma once
#include "presentation/motion/WorldSpaceBillboard.h"

/// Knobs that float over a placed thing, to edit, move or remove it. PlaceableObject::ShowSelectionGUI makes them.
class PlacementWorldspaceGUI : public WorldSpaceBillboard {
 public:
  void OnEditButtonClicked();
  void OnMoveButtonClicked();
  void OnDestroyButtonClicked();
  CALLS(OnEditButtonClicked, OnMoveButtonClicked, OnDestroyButtonClicked)
};
