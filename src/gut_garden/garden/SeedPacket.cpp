#include "gut_garden/garden/SeedPacket.h"

#include "engine/physics/Body.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "presentation/motion/WorldMessage.h"
#include "presentation/terms/Terms.h"

COMPONENT(SeedPacket)

const RoomCustomizationObject* SeedPacket::PlantOf(const InventoryItem& packet, World& world) {
  const Ref<Object> asleep = world.Make("Pattern");
  const Finally tidy([&] { asleep->Remove(); });
  asleep->Deactivate();
  const Ref<Object> made = world.Make(packet.itemBlueprint, {}, asleep);
  const Ref<SeedPacket> seeds = made ? made->Get<SeedPacket>() : nullptr;
  return seeds ? seeds->containedPlant : nullptr;
}

void SeedPacket::CollectSeeds() {
  const Vector3 place = object->GetBelow<Body>()->Position();
  const auto message = Make(worldMessageBlueprint, place + messageOffset)->Get<WorldMessage>();
  message->SetFadeTime(0.75f);
  message->SetDisplayColor(saleTextColor);
  message->SetDisplayMessage(TextOfTerm("GUI/GUI_MESSAGE_SEEDSCOLLECT"));
  object->world.Get<Sound>().PlayAt(seedCollectSound, place);
  object->Remove();  // its registration sees to the inventory
}
