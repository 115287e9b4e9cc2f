/*
 * Ties the inventory, the HUD and the drawer together by events. What the inventory reports is
 * passed to the HUD, and the drawer and the mark follow the HUD's events in turn. createdInventory
 * tells whether the drawer is open, so repeated requests to open or close it do nothing.
 */
#include "player/inventory/screens/InventoryPanel.h"

#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "player/hud/GUIManagerPens.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/screens/PanelInventoryGUIController.h"

COMPONENT(InventoryPanel)

void InventoryPanel::Begin() {
  const auto hud = object->GetAbove<GUIManagerPens>();
  const auto manager = Global<InventoryManager>();
  if (!hud || !manager) return;
  inventoryRef = &manager->playerInventory;
  inventoryRef->toyStored.Listen(this, [this, hud](const InventoryItem* toy) {
    object->world.Get<Sound>().Play(toyStoreSound);
    hud->OnObjectAddedToInventory(toy);
  });
  inventoryRef->newItemsChanged.Listen(this, [hud] { hud->OnNewObjectAddedToInventory(); });

  hud->inventoryButtonPressed.Listen(this, [this] { OpenPanel(); });
  hud->inventoryPanelMustClose.Listen(this, [this] { ClosePanel(); });
  hud->modeEntered.Listen(this, [this](GUIMode) { ClosePanel(); });
  hud->newObjectAddedToInventory.Listen(this, [this] { SyncNewIndicator(); });
  hud->objectAddedToInventory.Listen(this, [this](const InventoryItem* toy) {
    // A closed drawer needs no refresh, as it fills its boxes when it is created.
    if (createdInventory) createdInventory->RefreshBoxes(toy);
  });
  // The events report changes only, so things that were new beforehand need this first call.
  SyncNewIndicator();
}

void InventoryPanel::OpenPanel() {
  if (createdInventory) return;
  createdInventory = object->world.Make(panelInventoryBlueprint)->Get<PanelInventoryGUIController>();
  createdInventory->closeWanted.Listen(this, [this] { ClosePanel(); });
  object->world.Get<Sound>().Play(panelOpenSound);
  SyncNewIndicator();
}

void InventoryPanel::ClosePanel() {
  if (!createdInventory) return;
  // Comes before the removal, as the drawer itself must free the hand and bring back the HUD.
  createdInventory->ExitPlacementMode();
  createdInventory->object->Remove();
  object->world.Get<Sound>().Play(panelCloseSound);
  // Cleared only at closing, so that the boxes keep their marks while the drawer is open.
  inventoryRef->ClearNewItems();
}

void InventoryPanel::SyncNewIndicator() const {
  object->GetAbove<GUIManagerPens>()->SetNewInventoryStatus(!createdInventory &&
                                                            inventoryRef->DoesInventoryHaveNewItems());
}
