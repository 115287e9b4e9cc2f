#pragma once
#include "engine/scene/Template.h"

class KitPiece;
class TextLabel;

/// The card on which the player says how many dens dogs may dig in the room that he decorates.
class DenInfoWindow : public Component {
 public:
  void IncrementDenCounter() { Change(1); }
  void DecrementDenCounter() { Change(-1); }
  CALLS(IncrementDenCounter, DecrementDenCounter)

  void Created() override;

 private:
  void Change(int by);

  Ref<TextLabel> denNumberText;
  Ref<KitPiece> more, fewer;
  FIELDS(denNumberText, more, fewer)
};
