#pragma once
#include "engine/scene/Template.h"
#include "presentation/motion/ScreenSpaceBillboard.h"

class Image;
class KitPiece;

/// Stands by an egg or a cocoon: a clock while it ripens, then the button that hatches it. It is out of the way while
/// the home is being built.
class HatchSign : public ScreenSpaceBillboard {
 public:
  /// From 0 to 1. The button takes the clock's place at 1.
  void UpdateTimer(float progress);
  void OnHatchClicked(Callback call);

  void EachFrame() override { Show(true); }

 protected:
  void Show(bool isWanted);
  static bool IsHomeBeingBuilt();

  Ref<Image> timerGraphic;
  Ref<Object> timerHolder;
  Ref<KitPiece> hatchButton;
  FIELDS_AND(ScreenSpaceBillboard, timerGraphic, timerHolder, hatchButton)
};
