/*
 * Cheers when the collider that enters belongs to something draggable, going through the given
 * words in turn. A new catch stops the cheer still under way, as both would write to the same
 * label.
 */
#include "app/developer/playground/Basket.h"

#include "app/developer/playground/Draggable.h"
#include "engine/sound/Sound.h"

COMPONENT(Basket)

void Basket::TriggerEntered(Collider& other) {
  if (!other.object->GetAbove<Draggable>() || cheers.empty() || !cheer) return;
  object->world.Get<Sound>().PlayAt(sound, object->Position());
  if (confetti) confetti->Play();
  cheering.Stop();
  cheering = Run(Cheer(cheers[size_t(caught++) % cheers.size()]));
}

Routine Basket::Cheer(std::string words) {
  // A cheer that was stopped halfway may have left its effect running on the label.
  TextScaleInEffect::RequestEffectEnd(popping, cheer);
  cheer->text = std::move(words);
  popping = TextScaleInEffect::ScaleInText(cheer, {.scaleTime = 0.4f, .letterOffset = 0.045f});
  co_await Seconds(2.2f);
  popping = TextScaleInEffect::ScaleInText(cheer, {.scaleOut = true});
  co_await Seconds(0.6f);
  cheer->text.clear();
}
