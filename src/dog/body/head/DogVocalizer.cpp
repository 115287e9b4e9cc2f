/*
 * Turns the loudness of a dog's voice into the opacity and stretch of the images below it, and
 * into a colour shift on the looks above.
 */
#include "dog/body/head/DogVocalizer.h"

#include "dog/genome/looks/DogLooks.h"
#include "engine/drawing/flat/Graphic.h"

COMPONENT(DogVocalizer)

void DogVocalizer::Created() {
  looksRef = object->GetAbove<DogLooks>();
  allImages = object->GetAllBelow<Graphic>(Include::All);
  UpdateEffect(0, 0);
}

void DogVocalizer::UpdateEffect(float amplitude, float time) {
  if (!object->IsActiveItself()) return;
  // Fully opaque from an amplitude of one third; 0.2 gives 0.6, and a shift of 1.2.
  const float opacity = std::clamp(3 * amplitude, 0.f, 1.f);
  if (looksRef) looksRef->RequestGhostlyColorShift(2 * opacity);
  for (const Ref<Graphic>& image : allImages) {
    image->color = {1, 1, 1, opacity};
    image->Enable(opacity > 0);
  }
  const float stretch = std::clamp(2 * amplitude, 0.1f, 0.9f) * std::cos(2 * time);
  scaler->SetLocalScale({1 + stretch, 1 - stretch, 1 - stretch});
}
