/*
 * Lets paw prints appear in turn and fade, using one step counter and each child's place in the
 * row.
 */
#include "persistence/scenes/TrottingPaws.h"

#include "engine/canvas/Image.h"

COMPONENT(TrottingPaws)

void TrottingPaws::AfterFrame() {
  steps += object->world.clock.realFrame / stepSeconds;
  const auto count = float(object->ChildCount());
  float sincePrint = steps;
  for (const Ref<Object>& paw : object->Children()) {
    // With 4 paws at step 5.5, the ages are 1.5, 0.5, 3.5 and 2.5. Paws not yet printed get the
    // full age and stay invisible.
    const float age = sincePrint < 0 ? count : std::fmod(sincePrint, count);
    const float swell = 1 + 0.3f * std::max(1 - age, 0.f);
    paw->Get<Image>()->tint.a = 1 - age / count;
    paw->SetLocalScale({swell, swell, 1});
    --sincePrint;
  }
}
