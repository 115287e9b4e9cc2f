/*
 * Cheers for each draggable thing that enters the trigger, with the next of its words each time.
 * Cheer animates the label itself by moving the corners of its letters every frame, so only one
 * such routine may run at a time.
 */
#include "app/playground/Basket.h"

#include "app/playground/Draggable.h"
#include "engine/sound/Sound.h"

COMPONENT(Basket)

void Basket::TriggerEntered(Collider& other) {
  if (!other.object->GetAbove<Draggable>() || cheers.empty() || !cheer) return;
  object->world.Get<Sound>().PlayAt(sound, object->Position());
  if (confetti) confetti->Play();
  cheering.Stop();
  cheering = Run(Cheer(cheers[size_t(caught++) % cheers.size()]));
}

/// The letters pop up one after another, each a little too large at first, and leave together.
Routine Basket::Cheer(std::string words) {
  static constexpr float delay = 0.045f, growth = 0.4f, stay = 1.6f;
  cheer->text = std::move(words);
  // A copy of the letters at full size. Each frame is worked out from it, so that the scaling does
  // not pile up.
  const std::vector<Letter> rest = cheer->Letters();
  // Five letters give 0.225 + 0.4 + 1.6, about 2.2 seconds.
  const float end = delay * float(rest.size()) + growth + stay;
  for (float time = 0; time < end; time += FrameSeconds()) {
    std::vector<Letter>& letters = cheer->Letters();
    for (size_t i = 0; i < std::min(letters.size(), rest.size()); ++i) {
      const float age = std::clamp((time - delay * float(i)) / growth, 0.f, 1.f);
      const float leaving = std::clamp((end - time) / 0.15f, 0.f, 1.f);
      // At age 0 this is 1 - 2.7 + 1.7 = 0 and at age 1 it is 1, with a peak of about 1.1 between.
      // In the last 0.15 seconds leaving shrinks all letters to nothing.
      const float size = leaving * (1 + 2.7f * std::pow(age - 1, 3.f) + 1.7f * std::pow(age - 1, 2.f));
      Vector2 middle;
      for (const Vector2 corner : rest[i].corners) middle += corner * 0.25f;
      for (size_t k = 0; k < 4; ++k) letters[i].corners[k] = middle + (rest[i].corners[k] - middle) * size;
    }
    co_await NextFrame();
  }
  cheer->text.clear();
}
