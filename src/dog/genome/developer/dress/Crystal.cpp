#include "dog/genome/developer/dress/Crystal.h"

#include "dog/genome/GeneCodec.h"

static void FlipBit(char& bit) {
  bit = bit == '0' ? '1' : '0';
}

/// The same bits always come out the same.
static void Scramble(std::string& gene) {
  const auto ones = std::count(gene.begin(), gene.end() - ptrdiff_t(gene.size() % 2), '1');
  Random random(gene.size() * uint64_t(ones));
  for (char& bit : gene)
    if (random.Whole(0, 10) > 4) FlipBit(bit);
}

std::string Crystal::MutateGene(std::string gene, const std::string& geneName, bool discreteLoopedGene) const {
  switch (crystalType) {
    case CrystalType::BIG:
    case CrystalType::SMALL: {
      if (discreteLoopedGene) break;
      const bool rises = (crystalType == CrystalType::BIG) == (geneName.find("Minus") == std::string::npos);
      const float value = GetFloatFromGeneSequence(gene, 0, 100) + (rises ? smallMutationAmount : -smallMutationAmount);
      return GetGeneSequenceFromValues(std::clamp(value, 0.f, 100.f), 0, 100, int(gene.size()));
    }
    case CrystalType::REVERSE: std::ranges::reverse(gene); break;
    case CrystalType::UNSTABLE: Scramble(gene); break;
    case CrystalType::INVERT: std::ranges::for_each(gene, FlipBit); break;
    case CrystalType::STANDARD: break;
  }
  return gene;
}
