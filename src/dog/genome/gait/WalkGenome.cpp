#include "dog/genome/gait/WalkGenome.h"

#include "dog/genome/GeneCodec.h"

/// Three keys between a start and an end at 0. Each has three bits for the size of a step, one for the sign, four for
/// the number of steps.
static Curve ReadWalkCurve(std::string_view bits, float multiplier, float negativeFactor) {
  Curve curve{{{0, 0}}, true};
  for (int key = 0; key < 3; ++key) {
    const std::string_view chunk = bits.substr(8 * key, 8);
    const int steps = GetNumberFromBits(chunk.substr(4)), stepSize = 6 * GetNumberFromBits(chunk.substr(0, 3));
    const float value = float(steps * stepSize) * multiplier;
    curve.Add({0.25f * float(key + 1), chunk[3] == '1' ? value : -negativeFactor * value});
  }
  curve.Add({1, 0});
  return curve;
}

static bool IsTrainerGene(std::string_view genome, size_t size) {
  return genome.size() >= size && genome.substr(0, size).find_first_not_of("01") == genome.npos;
}

std::optional<WalkCurves> DecodeWalkGenome(std::string_view genome) {
  if (!IsTrainerGene(genome, walkGenomeSize)) return std::nullopt;
  const auto Multiplier = [&](int at, float least) {
    return least + 0.1f * float(GetNumberFromBits(genome.substr(at, 2)));
  };
  return WalkCurves{
      .legs = {ReadWalkCurve(genome.substr(2), Multiplier(0, 0), 1),
               ReadWalkCurve(genome.substr(28), Multiplier(26, 0), 1),
               ReadWalkCurve(genome.substr(54), Multiplier(52, 1), 2)},
      .bodyFront = ReadWalkCurve(genome.substr(78), 1, 1),
      .bodyBack = ReadWalkCurve(genome.substr(102), 1, 1),
      .jiggle = Multiplier(126, 0.7f),
  };
}

std::optional<std::array<Curve, 3>> DecodeRestoreGenome(std::string_view genome) {
  if (!IsTrainerGene(genome, restoreGenomeSize)) return std::nullopt;
  std::array<Curve, 3> curves;
  for (int axis = 0; axis < 3; ++axis) {
    Curve& curve = curves[axis];
    curve = {{{0, 0}}, true};
    for (int key = 0; key < 3; ++key) {
      const std::string_view chunk = genome.substr(18 * axis + 6 * key, 6);
      const int size = GetNumberFromBits(chunk.substr(0, 2));
      constexpr float multipliers[] = {0, 50, 75};
      if (size < 3) curve.Add({0.5f * float(key + 1), multipliers[size] * float(GetNumberFromBits(chunk.substr(2)))});
    }
    curve.Add({2, 0});
  }
  return curves;
}
