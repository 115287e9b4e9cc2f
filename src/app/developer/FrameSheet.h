#pragma once
#include "engine/base/Geometry.h"
#include "engine/drawing/gl/Picture.h"

/// Frames side by side in one picture, four to a row, each a third as wide and high as the window.
class FrameSheet {
 public:
  explicit FrameSheet(int count) : count(count) {}

  /// All of a frame, made smaller.
  void Add(const Picture& frame) { Copy(frame, 0, 0, shrink); }
  /// What lies around a place in it, at full size.
  void AddDetail(const Picture& frame, Vector2 place);
  const Picture& Whole() const { return whole; }

 private:
  void Copy(const Picture& frame, int left, int low, int step);

  static constexpr int shrink = 3, mostColumns = 4;
  const int count;
  int added = 0;
  Picture whole;
};
