#pragma once
#include "engine/drawing/flat/Graphic.h"
#include "engine/scene/Object.h"

/// A mark over a room or a connector, which says whether a pipe can be led there.
class ConstructionIndicator : public Component {
 public:
  bool canHighlight = true;
  Color standardColor, highlightedColor;
  Ref<Graphic> mainSpriteRenderer;
  FIELDS(canHighlight, standardColor, highlightedColor, mainSpriteRenderer)

  void SetHighlighted(bool isOn) {
    mainSpriteRenderer->color = isOn && canHighlight ? highlightedColor : standardColor;
  }
  void Created() override { SetHighlighted(false); }
};
