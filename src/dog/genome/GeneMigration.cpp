#include "dog/genome/GeneMigration.h"

void MigrateSaveableDogGene(SaveableDogGene& record, const GenomeLayout& layout) {
  if (record.geneVersion >= currentGeneticVersion) return;
  const auto IsStored = [&](const auto& gene) { return gene.version <= record.geneVersion; };

  if (layout.HasGenome(record.dogGene, record.geneVersion)) {
    std::string_view stored = record.dogGene;
    const auto Take = [&](size_t length) {
      const std::string_view taken = stored.substr(0, length);
      stored.remove_prefix(taken.size());
      return taken;
    };
    std::string genome(Take(randomSeedSize));
    for (const GenomeLayout::Part& part : layout.FixedParts())
      genome += IsStored(*part.gene) ? std::string(Take(part.length)) : std::string(part.length, '0');
    for (const GenomeLayout::Part& part : layout.GrowingParts()) {
      const size_t end = stored.find(separatorSymbol, 1);
      genome += IsStored(*part.gene) ? std::string(Take(end)) : separatorSymbol + std::string(part.length, '0');
    }
    record.dogGene = genome;
  }
  if (layout.HasTraits(record.domRecGene, record.geneVersion)) {
    std::string letters;
    size_t next = 0;
    for (const DominantRecessiveGene& gene : layout.domRecGenes)
      if (IsStored(gene)) letters += record.domRecGene.substr(2 * next++, 2);
      else letters += LettersOf(gene.defaultValue);
    record.domRecGene = letters;
  }
  record.geneVersion = currentGeneticVersion;
}
