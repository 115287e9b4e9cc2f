/*
 * Runs arbitrary text through unpacking, migration, decoding, breeding, mutation and reading, and
 * traps when a rule about genomes fails. Inputs of up to 100 bytes are replaced with a random
 * genome, and longer ones get the library's own mutations. A whole genome must stay whole when
 * bred and must survive encoding; damaged ones need only pass through those steps.
 */
#include <cstring>

#include "dog/genome/Breeding.h"
#include "dog/genome/GeneMigration.h"
#include "dog/genome/GeneMod.h"
#include "dog/genome/GeneReader.h"
#include "dog/genome/gait/WalkGenome.h"
#include "dog/registry/codes/GenomeText.h"
#include "engine/base/Log.h"

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t largest);

static std::string RandomGenome(unsigned seed) {
  Random random(seed);
  return MasterDogGene().GenerateNewGene(true, random);
}

/// Begins with whole genomes and damages them.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t largest, unsigned seed) {
  if (size > 100) return LLVMFuzzerMutate(data, size, largest);
  const std::string genome = RandomGenome(seed).substr(0, largest);
  std::memcpy(data, genome.data(), genome.size());
  return genome.size();
}

/// Everything that a stored text can meet on its way through the game.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Log::isPrinted = false;
  Log::Clear();
  // Made once, so the partner for crossing is the same in each run.
  static const std::string other = RandomGenome(1);
  const std::string text(reinterpret_cast<const char*>(data), size);
  const GenomeLayout& layout = GenomeLayout::OfDogs();
  // Seeded from the size, so one input gives the same chance results whenever it is run again.
  Random random(size);

  SaveableDogGene packed;
  packed.dogGeneEncoded = packed.domRecGeneEncoded = text;
  UnpackGenes(packed);
  for (const GeneticVersion version : {GeneticVersion::ZERO, GeneticVersion::ONE, GeneticVersion::TWO}) {
    SaveableDogGene record{.dogGene = text, .domRecGene = text, .geneVersion = version};
    MigrateSaveableDogGene(record);
  }
  DecodeWalkGenome(text);
  DecodeRestoreGenome(text);
  BreedDomRecGenes(text, text, 0.5f, random);

  const std::string pup = MutateGenome(CrossoverGenes(text, other, random), true, true, random);
  const bool isWhole = layout.HasGenome(text);
  if (isWhole && !layout.HasGenome(pup)) __builtin_trap();
  if (isWhole && GeneticDecode(GeneticEncode(text)) != text) __builtin_trap();

  SaveableDogGene record{.dogGene = text, .domRecGene = text};
  MasterDogGene gene;
  gene.MapDogGene(&record, false, false, random);
  GeneReader reader(gene);
  for (int i = 0; i < geneticPropertyCount; ++i) {
    const auto property = GeneticProperty(i);
    // SUPER genes are read as separated integers, the others as a float.
    if (gene.GetGene(property)->geneType == GeneType::SUPER) reader.GetDynamicSeparatedIntFromGene(property, 0, 1);
    else reader.GetFloatFromGene(property, 0, 1);
    GeneMod{property, random.Between(-1, 2), false}.ApplyMod(gene);
  }
  // This holds for damaged texts too: whatever was mapped and modified, the gene must yield a
  // whole genome.
  if (!layout.HasGenome(gene.GetFullGene())) __builtin_trap();
  return 0;
}
