/*
 * Works out from the loaded gene lists which bits of a genome belong to which property, and checks
 * texts against that plan. The constructor sorts the parts into fixed and growing ones, each in
 * list order. MasterDogGene writes and cuts genomes by these same lists, so reordering the genes
 * changes what stored bits mean.
 */
#include "dog/genome/GenomeLayout.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"

GenomeLayout::GenomeLayout(std::vector<Gene> genes, std::vector<DominantRecessiveGene> traits)
    : dogGenes(std::move(genes)), domRecGenes(std::move(traits)) {
  // Goes over the member and not the argument, because the parts keep pointers to these genes.
  for (const Gene& gene : dogGenes) {
    // A looped gene stores its chunks in a row: length 4 and loopCount 3 take 12 bits.
    const int length = gene.length * (gene.geneType == GeneType::LOOPED ? gene.loopCount : 1);
    std::vector<Part>& parts = gene.geneType == GeneType::SUPER ? growingParts : fixedParts;
    const auto Add = [&](const std::string& name) {
      if (const auto property = ValueOf<GeneticProperty>(name)) parts.push_back({*property, &gene, length});
      else Log::Error("No genetic property is called " + name + ".");
    };
    Add(gene.plusMinus ? gene.key + "Plus" : gene.key);
    if (gene.plusMinus) Add(gene.key + "Minus");
  }
}

const GenomeLayout& GenomeLayout::OfDogs() {
  // Built at the first call and then kept. A list that fails to load counts as empty.
  static const GenomeLayout layout = [] {
    const auto* genes = Resources::Load<std::vector<Gene>>("Dogs/Genes");
    const auto* traits = Resources::Load<std::vector<DominantRecessiveGene>>("Dogs/Traits");
    return GenomeLayout(genes ? *genes : std::vector<Gene>(), traits ? *traits : std::vector<DominantRecessiveGene>());
  }();
  return layout;
}

bool GenomeLayout::HasGenome(std::string_view genome, GeneticVersion version) const {
  size_t length = randomSeedSize, separators = 0;
  for (const Part& part : fixedParts) length += part.gene->version <= version ? part.length : 0;
  for (const Part& part : growingParts) separators += part.gene->version <= version;

  const auto isBit = [](char c) { return c == '0' || c == '1'; };
  // A text that is too short leaves fixed shorter than length, which fails the size test below.
  // With two growing parts, "|01|1" passes here, but "01|1", "|01" and "|01|" do not.
  const std::string_view fixed = genome.substr(0, length), growing = genome.substr(fixed.size());
  const bool hasEmptyPart = growing.find("||") != growing.npos || growing.ends_with(separatorSymbol);
  return fixed.size() == length && std::ranges::all_of(fixed, isBit) && !hasEmptyPart &&
         growing.starts_with(separatorSymbol) == (separators > 0) &&
         size_t(std::ranges::count(growing, separatorSymbol)) == separators &&
         std::ranges::all_of(growing, [&](char c) { return isBit(c) || c == separatorSymbol; });
}

bool GenomeLayout::HasTraits(std::string_view traits, GeneticVersion version) const {
  const auto count =
      std::ranges::count_if(domRecGenes, [&](const DominantRecessiveGene& gene) { return gene.version <= version; });
  return traits.size() == size_t(2 * count) && std::ranges::all_of(traits, [](char c) { return c == 'a' || c == 'A'; });
}
