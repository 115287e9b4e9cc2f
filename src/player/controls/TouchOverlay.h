#pragma once
#include "engine/scene/Object.h"

class KitPiece;

/// Shows those of the buttons for fingers that have a use at the moment.
class TouchOverlay : public Component {
 public:
  Ref<Object> camera, carrying, placing;  // the bars
  Ref<KitPiece> hand, move, turn;         // what a drag does
  FIELDS(camera, carrying, placing, hand, move, turn)

  void EachFrame() override;
};
