#include "gut_garden/garden/SeedPacket.h"

#include "engine/scene/World.h"

COMPONENT(SeedPacket)

const RoomCustomizationObject* SeedPacket::PlantOf(const InventoryItem& packet, World& world) {
  const Ref<Object> asleep = world.Make("Pattern");
  const Finally tidy([&] { asleep->Remove(); });
  asleep->Deactivate();
  const Ref<Object> made = world.Make(packet.itemBlueprint, {}, asleep);
  const Ref<SeedPacket> seeds = made ? made->Get<SeedPacket>() : nullptr;
  return seeds ? seeds->containedPlant : nullptr;
}
