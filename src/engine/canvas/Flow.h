#pragma once
#include "engine/scene/Component.h"

/// Lays out the areas below its object like words: in centred rows, as many to a row as fit. So a screen made for a
/// wide window also suits a tall one.
class Flow : public Component {
 public:
  float gap = 20;  // between neighbours, both ways
  FIELDS(gap)

  void Created() override { LayOut(); }
  void AfterFrame() override { LayOut(); }

 private:
  void LayOut();
};
