#include "dog/genome/GeneMod.h"

#include <algorithm>
#include <cmath>

#include "dog/genome/Breeding.h"
#include "dog/genome/GeneCodec.h"
#include "engine/base/Log.h"

void GeneMod::ApplyMod(MasterDogGene& gene) const {
  if (gene.IsGeneticPropertyLooped(geneticProperty)) return ApplyModLooped(gene);
  const GeneValue* present = gene.GetGeneValues(geneticProperty);
  if (!present) return;  // nothing of this dog comes from it
  const float value = absolute ? newValue : newValue + present->val;
  const int length = int(gene.GetGeneString(geneticProperty).size());
  gene.UpdateGeneString(geneticProperty, GetGeneSequenceFromValues(value, present->minVal, present->maxVal, length));
}

void GeneMod::ApplyModLooped(MasterDogGene& gene) const {
  const Gene& looped = *gene.GetGene(geneticProperty);
  const int total = int(gene.GetGeneString(geneticProperty, true).size()), chunk = looped.length;
  if (!looped.discrete) return gene.UpdateGeneString(geneticProperty, GetGeneSequenceFromValues(newValue, 0, 1, total));

  // The value picks one chunk and says how far to fill it. On a border it fills the chunk before.
  std::string bits(total, '0');
  const int chunks = total / chunk;
  if (chunks > 1) {
    const float place = std::clamp(newValue, 0.f, 1.f) * float(chunks);
    const int target = std::max(int(std::ceil(place)) - 1, 0);
    bits.replace(target * chunk, chunk, GetGeneSequenceFromValues(place - float(target), 0, 1, chunk));
  }
  gene.UpdateGeneString(geneticProperty, bits);
}

/// One channel of a colour. "Minus" can take away all that the dog's template has, so its range tells how much that is.
static void MutateTowards(float needed, const std::string& key, MasterDogGene& gene) {
  const GeneticProperty plus = *ValueOf<GeneticProperty>(key + "Plus"),
                        minus = *ValueOf<GeneticProperty>(key + "Minus");
  const GeneValue* present = gene.GetGeneValues(minus);
  if (!present) return;
  const float difference = needed - present->maxVal;
  GeneMod{plus, difference, true}.ApplyMod(gene);
  GeneMod{minus, -difference, true}.ApplyMod(gene);
}

void ColorMod::ApplyMod(MasterDogGene& gene) const {
  const std::pair<bool, std::string> parts[] = {
      {body, "Body"}, {legs, "Leg"}, {noseEars, "NoseEar"}, {pattern, "Pattern"}};
  for (const auto& [isChosen, part] : parts) {
    if (!isChosen) continue;
    for (const auto& [kind, color] : {std::pair("Color", newColor), std::pair("EmissionColor", newEmissionColor)}) {
      MutateTowards(color.r, part + kind + "R", gene);
      MutateTowards(color.g, part + kind + "G", gene);
      MutateTowards(color.b, part + kind + "B", gene);
    }
  }
}

bool PillEffect::Apply(MasterDogGene& gene, SaveableDogGene& record, Random& random) const {
  const bool hasGene = GenomeLayout::OfDogs().HasGenome(newGene);
  if (!hasGene && !newGene.empty()) Log::Error("A pill's genome cannot be read: " + newGene.substr(0, 40));
  if (!hasGene)
    for (const GeneMod& mod : geneticMods) mod.ApplyMod(gene);

  if (mutateDog) record.dogGene = MutateGenome(gene.GetFullGene(), true, true, random);
  else if (hasGene) record.dogGene = newGene;
  else if (!geneticMods.empty()) record.dogGene = gene.GetFullGene();
  else return false;
  return true;
}
