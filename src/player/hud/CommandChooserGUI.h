#pragma once
#include "engine/scene/Component.h"

class KitPiece;

/// The switch between grabbing and petting. It shows what the hand does, whoever has changed that.
class CommandChooserGUI : public Component {
 public:
  Ref<KitPiece> knob;  // slides over the side that is on
  Ref<Object> grabSide, petSide;
  std::string grabIcon, petIcon, grabTip, petTip;
  FIELDS(knob, grabSide, petSide, grabIcon, petIcon, grabTip, petTip)

  void SwapCommands();
  CALLS(SwapCommands)

  void EachFrame() override;

 private:
  std::optional<bool> showsPet;
};
