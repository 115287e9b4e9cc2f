#pragma once
#include "engine/scene/Component.h"

/// Lays out the areas below its object in cells, row by row from the top, and makes its own area as high as they need.
/// On the content of a scroll area it makes a list.
class Grid : public Component {
 public:
  Vector2 cell{0, 84};  // a width of 0 is all there is: rows. Otherwise as many stand side by side as fit, centred
  Vector2 gap{16, 16};
  float padding = 20;
  FIELDS(cell, gap, padding)

  int Columns() const;
  /// For a long list that only makes what is in view: the middle of a cell as seen from the middle of the upper edge.
  Vector2 PlaceOf(int index) const;
  float HeightFor(int count) const;

  /// Happens by itself at the end of each frame.
  void LayOut();
  void AfterFrame() override { LayOut(); }

 private:
  float Width() const;
};
