#include "gut_garden/garden/screens/SeedPlantingGUIController.h"

#include "engine/canvas/Pointer.h"
#include "engine/scene/Scene.h"
#include "gut_garden/garden/screens/PlantPicker.h"
#include "home/dens/Hole.h"
#include "player/inventory/InventoryManager.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(SeedPlantingGUIController)

void SeedPlantingGUIController::Open(Ref<Hole> hole) {
  hole->object->world.Make(Template("screens/garden/SeedWindow"))->Get<SeedPlantingGUIController>()->holeRef = hole;
}

void SeedPlantingGUIController::Begin() {
  trashSeedButton->Activate(!TutorialController::IsTutorialActive());
  RefreshBoxes();
}

void SeedPlantingGUIController::RefreshBoxes() {
  const InventoryItem* before = picker->Chosen();
  const PlayerInventory& inventory = Global<InventoryManager>()->playerInventory;
  picker->Clear();
  for (const auto& [packet, count] : inventory.GetHeldItemsOfType(ItemType::SEED_PACKET)) picker->Add(*packet, count);
  picker->Choose(before);
}

void SeedPlantingGUIController::OnPlantButtonPressed() {
  const InventoryItem* packet = picker->Chosen();
  picker->Close();
  if (!packet) return Log::Error("Attempting to plant a seed without a selected box.");
  if (!holeRef || !holeRef->IsEmpty()) return;  // a dog was quicker; the player keeps the packet
  Global<InventoryManager>()->playerInventory.RemoveObjectFromInventory(packet, 1);
  holeRef->PlantSeed(*packet);
}

void SeedPlantingGUIController::OnTrashSeedPacketButtonPressed() {
  const InventoryItem* thrown = picker->Chosen();
  if (!thrown) return;
  Global<InventoryManager>()->TossItem(thrown);
  RefreshBoxes();
  if (picker->Chosen() != thrown) object->world.Get<Pointer>().EndDoubleClick();
}
