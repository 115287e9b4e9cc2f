#include "breeding/eggs/DogEgg.h"

#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "player/inventory/InventoryManager.h"

COMPONENT(DogEgg)

void DogEgg::CollectEgg(bool /*immediate*/) {
  if (isDud) return Log::Error("This shouldn't have been possible");
  const auto inventory = Global<InventoryManager>();
  if (!inventory) return;
  inventory->playerInventory.AddEggToInventory(content, false);
  if (const auto registration = object->Get<RegisterTaggedObject>()) registration->SetSafeDestroy(false);
  object->Remove();
}
