#pragma once
#include <cstdint>
#include <vector>

/// A picture that tells for each pixel how far it is from the edge of a shape: 127.5 on the edge, more inside. Drawn
/// with a threshold it stays sharp at any size.
struct DistanceField {
  static constexpr int reach = 6;  // pixels around the shape, and how far off the edge distances are told

  int width = 0, height = 0;
  std::vector<uint8_t> pixels;  // upper row first

  /// From a shape drawn at twice the size, one byte of coverage a pixel. `thicken` pushes the edge outwards by that
  /// many pixels, which rounds the corners.
  static DistanceField Of(const uint8_t* coverage, int width, int height, int pitch, float thicken);
};
