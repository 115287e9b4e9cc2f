#pragma once
#include "engine/text/TextLabel.h"

/// Shows how many frames the last second had.
class FpsLib : public Component {
 public:
  Ref<TextLabel> text1;
  FIELDS(text1)

  void EachFrame() override;

 private:
  int framesRenderedLastSecond = 0;
  float t = 0;
};
