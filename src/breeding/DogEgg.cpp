/*
 * Moves the content of an egg into the player's inventory and then takes the egg out of the world.
 */
#include "breeding/DogEgg.h"

#include "core/ObjectRegistration.h"
#include "core/RegisterTaggedObject.h"
#include "player/InventoryManager.h"

COMPONENT(DogEgg)

void DogEgg::CollectEgg(bool /*immediate*/) {
  if (isDud) return Log::Error("This shouldn't have been possible");
  const auto inventory =
      ObjectRegistration::registryRef->GetGlobalComponent<InventoryManager>(GlobalObject::INVENTORY_MANAGER);
  // Without an inventory the egg stays, as removing it would lose its content.
  if (!inventory) return;
  inventory->playerInventory.AddEggToInventory(content, false);
  if (const auto registration = object->Get<RegisterTaggedObject>()) registration->SetSafeDestroy(false);
  object->Remove();
}
