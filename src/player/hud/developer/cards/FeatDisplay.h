#pragma once
#include "engine/scene/Component.h"

class KitPiece;
class TextLabel;
struct FeatStruct;

/// A card that shows what a dog has achieved, with its name and its portrait.
class FeatDisplay : public Component {
 public:
  Ref<TextLabel> featText, dogNameText;
  Ref<KitPiece> dogIconImageHolder;
  FIELDS(featText, dogNameText, dogIconImageHolder)

  void DisplayFeat(const FeatStruct& newFeat);
};
