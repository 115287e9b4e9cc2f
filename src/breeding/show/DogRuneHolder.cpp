/*
 * Swaps the rune shown here for a new child object, whose Entrance is enabled only on request.
 */
#include "breeding/show/DogRuneHolder.h"

#include "engine/scene/World.h"
#include "presentation/kit/Entrance.h"

COMPONENT(DogRuneHolder)

void DogRuneHolder::SetRune(const Template& runeBlueprint, bool bounce) {
  if (runeObject) runeObject->Remove();
  runeObject = object->world.Make(runeBlueprint, {}, object);
  runeObject->Get<Entrance>()->Enable(bounce);
}
