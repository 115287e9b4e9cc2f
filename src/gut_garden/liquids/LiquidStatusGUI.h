#pragma once
#include "engine/canvas/Image.h"
#include "presentation/motion/WorldSpaceBillboard.h"

/// The clock over a puddle that is being dried.
class LiquidStatusGUI : public WorldSpaceBillboard {
 public:
  void ShowTimer() { timerHolder->Activate(); }
  void HideTimer() { timerHolder->Deactivate(); }
  /// The share that is left.
  void UpdateTimer(float percentage) { timerGraphic->amount = percentage; }

  void AwakeBehavior() override;

 private:
  Ref<Image> timerGraphic;
  Ref<Object> timerHolder;
  FIELDS_AND(WorldSpaceBillboard, timerGraphic, timerHolder)
};
