/*
 * Shows a need as the width and colour of a bar. The setters jump to the value at once, while
 * EachFrame lets the bar glide after a living dog's need; both draw through UpdateVisuals.
 */
#include "presentation/motion/StatBar.h"

#include "dog/mind/brain/DoggyBrain.h"
#include "persistence/records/DogRecords.h"

COMPONENT(StatBar)

void StatBar::SetBrainRef(Ref<DoggyBrain> brain) {
  activeBrainRef = brain;
  currentStatValue = brain ? brain->GetPercentageValueForNeed(needType) : 1;
  UpdateVisuals();
}

void StatBar::SetSaveableDogRef(const SaveableDog* dog) {
  if (!dog || !dog->brain) return;
  const SaveableDoggyBrain& brain = *dog->brain;
  switch (needType) {
    case Need::Hunger: currentStatValue = brain.hunger; break;
    case Need::Stress: currentStatValue = brain.stress; break;
    case Need::Energy: currentStatValue = brain.energy; break;
    case Need::Boredom: currentStatValue = brain.boredom; break;
    // Other needs leave the value as it was.
    default: break;
  }
  UpdateVisuals();
}

void StatBar::EachFrame() {
  if (!activeBrainRef) return;
  const float target = activeBrainRef->GetPercentageValueForNeed(needType), step = FrameSeconds() * updateRate;
  if (target == currentStatValue) return;
  // The step is limited both ways, so the bar never overshoots: at rate 2, a frame of 0.02 seconds
  // moves it by 0.04 at most.
  currentStatValue += std::clamp(target - currentStatValue, -step, step);
  UpdateVisuals();
}

void StatBar::UpdateVisuals() {
  if (overlayScaler) overlayScaler->SetLocalScale({currentStatValue, 1, 1});
  // Both are true for a low value, so isEmpty has to be asked first below: 0.33 is empty, 0.5 is
  // mid.
  const bool isEmpty = currentStatValue <= 0.33f, isMid = currentStatValue <= 0.66f;
  if (overlay) overlay->color = isEmpty ? emptyColorBar : isMid ? midColorBar : fullColorBar;
  if (underlay) underlay->color = isEmpty ? emptyColorBarUnderlay : isMid ? midColorBarUnderlay : fullColorBarUnderlay;
}
