#pragma once
#include <array>
#include <optional>
#include <string_view>

#include "engine/base/Curve.h"

// The gait trainer's own genomes: plain bits, bred like those of dogs, that say how a dog moves.

inline constexpr int walkGenomeSize = 128;
inline constexpr int restoreGenomeSize = 54;

/// The torques of one cycle of walking, one second long.
struct WalkCurves {
  std::array<Curve, 3> legs;  // about x, y and z
  Curve bodyFront, bodyBack;  // about z
  float jiggle = 1;           // factor of all leg torques
};

/// Nothing for a text that is too short or of another alphabet. What follows the last bit is ignored.
std::optional<WalkCurves> DecodeWalkGenome(std::string_view genome);

/// The strength with which the legs return to their rest pose, about x, y and z, over two seconds.
std::optional<std::array<Curve, 3>> DecodeRestoreGenome(std::string_view genome);
