#pragma once
#include "engine/scene/Template.h"

/// A title without a menu: its picture pops in after a moment, and any key opens the saved games. It bounces under the
/// pointer, but not before it is there.
class TitleScreen : public Component {
 public:
  void Begin() override;
  void EachFrame() override;

 private:
  void BounceCallback();
  void ShowFileSelectGUI();

  Template fileSelectGUI;
  float initialWait = 1, scaleTime = 0.45f;
  std::string anykeyPressedSound = "mainMenu_anyKeyPressed";
  FIELDS(fileSelectGUI, initialWait, scaleTime, anykeyPressedSound)
};
