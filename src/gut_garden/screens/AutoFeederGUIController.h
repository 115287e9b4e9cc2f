#pragma once
#include "engine/scene/Object.h"

class AutoFeeder;
class KitPiece;
class TextLabel;
class ThingBoxes;

/// The control screen of a feeder: its amount, and its food, which can be any that the player has unlocked.
class AutoFeederGUIController : public Component {
 public:
  /// The feeder pauses until the screen is gone.
  void SetFeederRef(AutoFeeder& newRef);
  void AmountIncrease() { ChangeAmount(1); }
  void AmountDecrease() { ChangeAmount(-1); }
  void ShowObjectSelectionPopupWindow();
  CALLS(AmountIncrease, AmountDecrease, ShowObjectSelectionPopupWindow)

  void Created() override;
  void Removed() override;

 private:
  void ChangeAmount(int by);
  void ShowBaseWindow();

  Ref<Object> baseWindow;
  Ref<KitPiece> foodBox;
  Ref<TextLabel> amountText;
  Ref<ThingBoxes> boxesRef;
  FIELDS(baseWindow, foodBox, amountText, boxesRef)

  Ref<AutoFeeder> feederRef;
};
