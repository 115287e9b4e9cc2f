/*
 * Starts its sound on its own object, a little softened.
 */
#include "app/developer/playground/Radio.h"

#include "engine/sound/Sound.h"

COMPONENT(Radio)

void Radio::Begin() {
  object->world.Get<Sound>().PlayWith(sound, object, {.volume = 0.7f});
}
