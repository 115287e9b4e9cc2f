/*
 * Eases a round gauge towards its target: UpdateGoopMixer sets target and spin, while EachFrame
 * moves the fill and turns the holder.
 */
#include "gut_garden/capsules/developer/GoopMixerGUI.h"

#include "engine/canvas/Image.h"

COMPONENT(GoopMixerGUI)

void GoopMixerGUI::UpdateGoopMixer(float percentage) {
  if (percentage <= 0) mixerGraphic->amount = 0;
  // A torque acts for one step, on a disc whose inertia is 1.
  if (percentage > mixerTarget) spin -= (percentage - mixerTarget) * torqueMultiplier * StepSeconds() * 180 / pi;
  // Lasts, because Fill jumps to 1 before EachFrame checks for drag.
  if (percentage >= 1) spin = maximalVel;
  mixerTarget = std::clamp(percentage, 0.f, 1.f);
  if (percentage >= 1) return;
  startText->Activate(percentage <= startPercentage);
  successText->Deactivate();
}

void GoopMixerGUI::ResetGoopMixer() {
  mixerGraphic->amount = angle = 0;
}

void GoopMixerGUI::EachFrame() {
  if (mixerGraphic->amount != mixerTarget) Fill();
  if (mixerGraphic->amount < 1) spin /= 1 + standardAngularDrag * FrameSeconds();
  angle = std::fmod(angle + spin * FrameSeconds(), 360.f);
  mixerHolder->SetLocalRotation(Quaternion::About({0, 0, 1}, angle));
}

void GoopMixerGUI::Fill() {
  float& fill = mixerGraphic->amount;
  // At the default rate a rise of 0.2 takes one second. A lower target shows at once, through the
  // min.
  fill = mixerTarget >= 1 ? 1 : std::min(fill + mixerIncreaseRate * FrameSeconds(), mixerTarget);
  mixerGraphic->color = fill >= 1 ? fullyMixedColor : standardMixColor;
  if (fill < 1) return;
  startText->Deactivate();
  successText->Activate();
}
