/*
 * Holds one dog's genome as separate properties and its traits as a set of flags. MapDogGene picks
 * or makes the two texts, and MapGene and MapDomRecGene cut them up. Readers then take bits
 * through GetGeneString and leave their results with SetGeneValues, while GetFullGene joins the
 * current bits into a text again. Generating, cutting and joining all follow the part order of the
 * layout and must stay in step.
 */
#include "dog/genome/MasterDogGene.h"

#include "dog/genome/Breeding.h"
#include "dog/genome/GeneCodec.h"
#include "dog/genome/looks/DogLooks.h"
#include "engine/base/Log.h"
#include "engine/scene/Template.h"
#include "progression/goals/GoalsController.h"

COMPONENT(MasterDogGene)

static constexpr std::string_view baseRandomSeed = "0100100010";

MasterDogGene::MasterDogGene(const GenomeLayout& layout) : layout(layout) {}

void MasterDogGene::MapDogGene(const SaveableDogGene* record, bool mutateGene, bool randomizeGene, Random& random) {
  // Takes the first readable text, the stored one before the developer's, and makes a new one only
  // when both fail. An empty text is passed over without a log entry.
  const auto Choose = [](const std::string& stored, const std::string& developers, auto isReadable, auto makeNew) {
    for (const std::string& text : {stored, developers}) {
      if (isReadable(text)) return text;
      if (!text.empty()) Log::Error("A dog's genes cannot be read: " + text.substr(0, 40));
    }
    return makeNew();
  };
  std::string genome = Choose(
      record ? record->dogGene : "", debugGene, [&](const std::string& text) { return layout.HasGenome(text); },
      [&] { return GenerateNewGene(randomizeGene, random); });
  std::string letters = Choose(
      record ? record->domRecGene : "", debugDomRecGene,
      [&](const std::string& text) { return layout.HasTraits(text); },
      [&] { return GenerateNewDomRecGene(randomizeGene, random); });
  // Mutation touches the genome alone, whether it was stored or new; the trait letters stay as
  // chosen.
  if (mutateGene) genome = MutateGenome(genome, true, true, random, layout);
  MapGene(genome);
  MapDomRecGene(std::move(letters));
}

std::string MasterDogGene::GenerateNewGene(bool randomize, Random& random) const {
  const auto Bits = [&](int length) {
    return randomize ? GenerateRandomGeneOfSize(length, random) : std::string(length, '0');
  };
  std::string genome = randomize ? Bits(randomSeedSize) : std::string(baseRandomSeed);
  for (const GenomeLayout::Part& part : layout.FixedParts()) genome += Bits(part.length);
  for (const GenomeLayout::Part& part : layout.GrowingParts()) genome += separatorSymbol + Bits(part.length);
  return genome;
}

std::string MasterDogGene::GenerateNewDomRecGene(bool randomize, Random& random) const {
  std::string letters;
  if (randomize)
    while (letters.size() < 2 * layout.domRecGenes.size()) letters += random.Fraction() > 0.5f ? 'A' : 'a';
  else
    for (const DominantRecessiveGene& gene : layout.domRecGenes) letters += LettersOf(gene.defaultValue);
  return letters;
}

// Needs a genome that HasGenome accepts, since nothing is checked again here.
void MasterDogGene::MapGene(std::string_view genome) {
  geneticRandomSeed = genome.substr(0, randomSeedSize);
  genome.remove_prefix(randomSeedSize);
  const auto Take = [&](const GenomeLayout::Part& part, size_t length) {
    Property& property = properties[int(part.property)];
    property.gene = part.gene;
    property.bits = genome.substr(0, length);
    property.next = 0;
    genome.remove_prefix(property.bits.size());
  };
  for (const GenomeLayout::Part& part : layout.FixedParts()) Take(part, part.length);
  for (const GenomeLayout::Part& part : layout.GrowingParts()) {
    // Drops the separator in front of the part. From "|01|110" this leaves "01|110", of which "01"
    // is taken and "|110" stays for the next round. The last part finds no separator and takes the
    // rest.
    genome.remove_prefix(1);
    Take(part, genome.find(separatorSymbol));
  }
}

void MasterDogGene::MapDomRecGene(std::string letters) {
  traits.reset();
  for (size_t i = 0; i < layout.domRecGenes.size(); ++i) {
    // The order within a pair does not matter here: "Aa" and "aA" are both HET_Aa.
    const bool isFirstRecessive = letters[2 * i] == 'a', isSecondRecessive = letters[2 * i + 1] == 'a';
    const TraitType type = isFirstRecessive != isSecondRecessive ? TraitType::HET_Aa
                           : isFirstRecessive                    ? TraitType::HOMO_SUB_aa
                                                                 : TraitType::HOMO_DOM_AA;
    traits.set(int(layout.domRecGenes[i].PropertyOf(type)));
  }
  // Pairs without a visible trait may have set this bit.
  traits.reset(int(GeneticDomRecProperty::NONE));
  domRecGene = std::move(letters);
}

std::string MasterDogGene::GetFullGene() const {
  std::string genome = geneticRandomSeed;
  for (const GenomeLayout::Part& part : layout.FixedParts()) genome += properties[int(part.property)].bits;
  for (const GenomeLayout::Part& part : layout.GrowingParts())
    (genome += separatorSymbol) += properties[int(part.property)].bits;
  return genome;
}

SaveableDogGene MasterDogGene::GetSaveableDogGene() const {
  SaveableDogGene record;
  record.dogGene = GetFullGene();
  record.domRecGene = domRecGene;
  record.geneVersion = currentGeneticVersion;
  return record;
}

// Reading a looped property moves its position on, so the order and number of reads matter. The
// view points into the stored bits and must not be kept across UpdateGeneString. A property
// without a gene is logged and gives an empty view.
std::string_view MasterDogGene::GetGeneString(GeneticProperty key, bool raw) {
  Property& property = properties[int(key)];
  if (!property.gene) Log::Error("No valid gene found for key: " + NameOf(key));
  if (raw || !IsGeneticPropertyLooped(key)) return property.bits;

  const std::string_view chunk = std::string_view(property.bits).substr(property.next, property.gene->length);
  // With 12 bits and chunks of 4, the reads begin at 0, 4, 8 and then 0 again.
  property.next = (property.next + property.gene->length) % property.bits.size();
  return chunk;
}

void MasterDogGene::UpdateGeneString(GeneticProperty key, std::string_view newGene) {
  Property& property = properties[int(key)];
  const bool mayGrow = property.gene && property.gene->geneType == GeneType::SUPER;
  // An empty growing part would put two separators together or one at the end, which HasGenome
  // refuses.
  if (mayGrow ? newGene.empty() : newGene.size() != property.bits.size())
    return Log::Error("Invalid gene string for " + NameOf(key));
  property.bits = newGene;
  // A looped gene starts again from its first chunk.
  property.next = 0;
}

bool MasterDogGene::IsGeneticPropertyLooped(GeneticProperty key) const {
  const Gene* gene = GetGene(key);
  return gene && gene->geneType == GeneType::LOOPED;
}

const GeneValue* MasterDogGene::GetGeneValues(GeneticProperty key) const {
  const std::optional<GeneValue>& value = properties[int(key)].value;
  return value ? &*value : nullptr;
}

void MasterDogGene::SetGeneValues(GeneticProperty key, GeneValue value) {
  // A looped property has many chunks but only one slot for a value, so nothing is kept for it.
  if (!IsGeneticPropertyLooped(key)) properties[int(key)].value = value;
}

int MasterDogGene::GetRandomSeed() const {
  return GetNumberFromBits(geneticRandomSeed);
}

// Needs a DogLooks on the same object, with the body already built.
void MasterDogGene::CheckGeneticGoals() const {
  const DogLooks& looks = *object->Get<DogLooks>();
  for (const GoalCondition goal : GetGeneticGoals(looks.GetGeneticMeasures())) {
    if (goal == GoalCondition::TAIL && looks.chosenTailType == TailType::CURL)
      continue;  // every first dog has that one
    if (GoalsController::GetCounterForCondition(goal) == 0) GoalsController::SetGoalEvent(goal, 1);
  }
}

// Compares 15 letters; in random ones that is a chance of 1 in 32,768. Unlike in MapDomRecGene,
// "Aa" and "aA" differ here. The size test comes first because substr throws when it starts beyond
// the end.
bool MasterDogGene::ShouldDogUseOldHead() const {
  const std::string_view letters = domRecGene;
  return letters.size() >= 40 && letters.substr(0, 5) == "Aaaaa" && letters.substr(20, 5) == "aaAAa" &&
         letters.substr(30, 5) == "aaAaa";
}
