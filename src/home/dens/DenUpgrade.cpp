#include "home/dens/DenUpgrade.h"

#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "player/inventory/InventoryItem.h"
#include "presentation/motion/WorldMessage.h"
#include "presentation/terms/Terms.h"

COMPONENT(DenUpgrade)

DenUpgradeType DenUpgrade::LookOf(const InventoryItem& item, World& world) {
  const Ref<Object> asleep = world.Make("Sample");
  asleep->Deactivate();
  const Ref<DenUpgrade> sample = world.Make(item.itemBlueprint, {}, asleep)->Get<DenUpgrade>();
  const DenUpgradeType type = sample ? sample->upgradeType : DenUpgradeType::NONE;
  asleep->RemoveNow();
  return type;
}

void DenUpgrade::CollectUpgrade() {
  const Vector3 place = object->Position() + messageOffset;
  WorldMessage& message = *Make(worldMessageBlueprint, place)->Get<WorldMessage>();
  message.SetFadeTime(0.75f);
  message.SetDisplayColor(saleTextColor);
  message.SetDisplayMessage(TextOfTerm("GUI/GUI_MESSAGE_UPGRADECOLLECT"));
  object->world.Get<Sound>().PlayAt(upgradeCollectSound, place);
  object->Remove();
}
