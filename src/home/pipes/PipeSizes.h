#pragma once

/// The measures of all pipes. The bore is square, and flush with the floor where it opens in a side wall: dogs do not
/// get over a sill.
struct PipeSizes {
  static constexpr float pipeSize = 11.5f;     // the length of a piece; neighbours overlap
  static constexpr float step = pipeSize - 1;  // from one piece to the next: a cell
  static constexpr float bore = 4.25f;         // from the axis to the inner faces
  static constexpr float shell = 1;
};
