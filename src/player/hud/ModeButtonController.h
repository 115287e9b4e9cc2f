#pragma once
#include "engine/scene/Component.h"

class KitPiece;

/// The three knobs that lead to playing, decorating and building. That of the current mode is large.
class ModeButtonController : public Component {
 public:
  Ref<KitPiece> playButton, editButton, buildButton;
  float activeSize = 128, inactiveSize = 100, gap = 16;
  FIELDS(playButton, editButton, buildButton, activeSize, inactiveSize, gap)

  void Created() override;
  void EachFrame() override;

 private:
  void OnPlayButtonPressed();
  void OnEditButtonPressed();
  void OnBuildButtonPressed();
};
