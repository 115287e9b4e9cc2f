#pragma once
#include "engine/scene/Template.h"
#include "presentation/motion/ScreenSpaceBillboard.h"

class TextLabel;

/// Tells who is in a cocoon. It lights up while that dog is selected.
class CocoonIndicator : public ScreenSpaceBillboard {
 public:
  uint64_t dogID = 0;

  void EachFrame() override;

 private:
  Ref<TextLabel> dogNameText;
  Color defaultDogNameColor, selectedDogNameColor;
  FIELDS_AND(ScreenSpaceBillboard, dogNameText, defaultDogNameColor, selectedDogNameColor)
};
