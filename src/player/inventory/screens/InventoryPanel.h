#pragma once
#include "engine/scene/Template.h"

class PanelInventoryGUIController;
class PlayerInventory;

/// The HUD's toy box: opens and closes its drawer, and keeps the mark on its knob.
class InventoryPanel : public Component {
 public:
  void OpenPanel();
  /// Ends the placing of a toy too. The new toys count as seen.
  void ClosePanel();
  /// The mark shows while the drawer is closed and there are new things.
  void SyncNewIndicator() const;

  void Begin() override;

 private:
  Template panelInventoryBlueprint;
  std::string toyStoreSound = "toybox_store", panelOpenSound = "toyboxOpen", panelCloseSound = "toyboxClose";
  FIELDS(panelInventoryBlueprint, toyStoreSound, panelOpenSound, panelCloseSound)

  Ref<PanelInventoryGUIController> createdInventory;
  PlayerInventory* inventoryRef = nullptr;  // outlives all scenes
};
