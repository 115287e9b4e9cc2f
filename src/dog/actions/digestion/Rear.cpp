/*
 * Makes the item's object just clear of the dog's rear, plays the sound there and registers an ID
 * for what was made.
 */
#include "dog/actions/digestion/Rear.h"

#include "core/registry/ObjectRegistration.h"
#include "dog/body/hub/LegController.h"
#include "engine/sound/Sound.h"
#include "player/inventory/InventoryItem.h"

static constexpr float rearClearance = 0.25f;  // metres; made inside the rump, it would shoot out

Ref<Object> DropFromRear(Object& dog, const InventoryItem* item, const std::string& sound) {
  if (!item) return nullptr;
  const Object& butt = *dog.Get<LegController>()->butt;
  // The clearance follows the rump's own x axis: an unturned rump at x = 2 drops the item at x =
  // 2.25.
  const Vector3 place = butt.Position() + butt.Rotation() * Vector3{rearClearance, 0, 0};
  dog.world.Get<Sound>().PlayAt(sound, place);
  const Ref<Object> dropped = dog.world.Make(item->itemBlueprint, place);
  ObjectRegistration::registryRef->AssignID(dropped, item, false);
  return dropped;
}
