#pragma once
#include <string_view>

#include "dog/genome/Gene.h"
#include "dog/genome/GeneticVersion.h"

// A genome is a text of bits, "0" and "1": first the seed of the dog's random details, then every gene of a fixed
// length, then the growing genes, each part behind a "|".
//
// The traits are a text of letter pairs: "AA", "Aa" or "aa".

inline constexpr char separatorSymbol = '|';
inline constexpr int randomSeedSize = 10;
inline constexpr GeneticVersion currentGeneticVersion = GeneticVersion::TWO;

/// How genomes and trait strings are cut.
class GenomeLayout {
 public:
  /// One property and its place in the order of a genome's bits.
  struct Part {
    GeneticProperty property;
    const Gene* gene;
    int length;  // bits when the genome is made; growing genes change theirs
  };

  GenomeLayout(std::vector<Gene> dogGenes, std::vector<DominantRecessiveGene> domRecGenes);
  GenomeLayout(const GenomeLayout&) = delete;

  /// The one that all dogs share.
  static const GenomeLayout& OfDogs();

  const std::vector<Gene> dogGenes;
  const std::vector<DominantRecessiveGene> domRecGenes;

  /// The parts of fixed length, and the growing ones that follow them.
  const std::vector<Part>& FixedParts() const { return fixedParts; }
  const std::vector<Part>& GrowingParts() const { return growingParts; }

  /// Whether a genome, or a trait string, of that version can be read: its alphabet, its lengths, its number of parts.
  bool HasGenome(std::string_view genome, GeneticVersion version = currentGeneticVersion) const;
  bool HasTraits(std::string_view traits, GeneticVersion version = currentGeneticVersion) const;

 private:
  std::vector<Part> fixedParts, growingParts;
};
