/*
 * Compares two sets of dog features gene by gene and gives back the differences that show. Find
 * drops genes without a visible effect, turns a number that moved far enough into a row at once,
 * and gathers the colour genes into three notes: body, legs, and nose with ears. Those notes
 * become rows only after the loop, so several genes of one colour make one row. Where the flora
 * mapping names a species for the change, the row carries it.
 */
#include "breeding/mutation/MutationList.h"

#include "engine/base/Names.h"

/// Never more than all of it, though numbers of heads and legs are rounded up beyond their range.
float Mutation::Percent() const {
  // From 2 to 3 in a range of 0 to 8 gives 0.125, then 125, then 12.5. A range without width gives
  // 0 instead of a division by zero.
  return max == min ? 0 : std::nearbyint(std::clamp((newValue - oldValue) / (max - min), -1.f, 1.f) * 1000) / 10;
}

float Mutation::Share() const {
  return max == min ? 0.5f : std::clamp((newValue - min) / (max - min), 0.f, 1.f);
}

namespace {

class Comparison {
 public:
  Comparison(const DogFeatures& before, const DogFeatures& after, const std::vector<FloraMutationInfo>& floraMapping)
      : before(before), after(after), floraMapping(floraMapping) {}

  std::vector<Mutation> Find() {
    for (const Gene& gene : GenomeLayout::OfDogs().dogGenes) {
      // A plus-minus gene is looked up under its Plus half. The lookup has to succeed, so each key
      // in the layout must name a GeneticProperty.
      const GeneticProperty key = *ValueOf<GeneticProperty>(gene.plusMinus ? gene.key + "Plus" : gene.key);
      if (!CanBeSeen(gene, key)) continue;
      if (gene.geneSwapCategory == GeneSwapCategory::COLOR_SWAP) CompareColor(gene, key);
      else if (gene.geneType != GeneType::LOOPED) CompareValue(gene, key);
    }
    // Another seed alone also counts as a change of the body while a pattern shows, unless a
    // colour gene has filled the line already.
    if (IsPatternVisible() && before.randomSeed != after.randomSeed && !body)
      body = FloraThatChanged(GeneticProperty::BodyColorBMinus);
    if (body) found.push_back({Mutation::Kind::BodyColor, "Genetics/GENE_BODYCOLOR", *body});
    if (legs) found.push_back({Mutation::Kind::LegColor, "Genetics/GENE_LEGCOLOR", *legs});
    if (noseEars) found.push_back({Mutation::Kind::NoseEarColor, "Genetics/GENE_NOSEEARCOLOR", *noseEars});
    return found;
  }

 private:
  // Holds only while the enum lists each Minus right after its Plus.
  static GeneticProperty MinusOf(GeneticProperty plus) { return GeneticProperty(int(plus) + 1); }

  bool IsPatternVisible() const {
    const auto Shows = [](const DogFeatures& dog) { return dog.pattern && dog.pattern->color.a > 0; };
    return Shows(before) || Shows(after);
  }

  bool CanBeSeen(const Gene& gene, GeneticProperty key) const {
    using enum GeneticProperty;
    switch (key) {
      case EarCurlLeft:
      case EarCurlRight: return false;
      // The counts are compared, not the gene's values: a gene may drift without giving another
      // head.
      case HeadNumber: return before.heads != after.heads;
      case LegPairsFront: return before.frontLegPairs != after.frontLegPairs;
      case LegPairsBack: return before.backLegPairs != after.backLegPairs;
      case TailNum: return after.hasTail && before.tails != after.tails;
      case PatternNum: return IsPatternVisible() && before.splotches != after.splotches;
      case PatternFlipX:
      case PatternFlipY: return IsPatternVisible() && before.canPatternFlip && after.canPatternFlip;
      case TailScalePlus: return after.hasTail;
      case HornSizePlus: return after.hasHorns;
      case WingSizePlus: return after.hasWings;
      default: return gene.geneCategory != GeneCategory::PATTERN || IsPatternVisible();
    }
  }

  void CompareValue(const Gene& gene, GeneticProperty key) {
    Mutation row{.term = gene.localizedName,
                 .flora = FloraThatChanged(gene, key),
                 .oldValue = before[key].val,
                 .newValue = after[key].val,
                 .min = after[key].minVal,
                 .max = after[key].maxVal};
    // The two halves are joined into one signed number. Plus 5 and minus 2, each with a maximum of
    // 10, give 3 in a range of -10 to 10, where a move must exceed 0.2 to be listed.
    if (gene.plusMinus) {
      row.oldValue -= before[MinusOf(key)].val;
      row.newValue -= after[MinusOf(key)].val;
      row.min = -after[MinusOf(key)].maxVal;
    }
    static constexpr float unseen = 0.01f;  // of the range: the last bits of a gene change nothing for the eye
    if (std::abs(row.newValue - row.oldValue) > unseen * (row.max - row.min)) found.push_back(std::move(row));
  }

  /// Several genes share a colour's line. It shows the last species that had a hand in any of them.
  void CompareColor(const Gene& gene, GeneticProperty key) {
    // The first gene to differ opens the line, even with no species; a later one replaces it only
    // when it has a species to name.
    const auto Note = [&](std::optional<std::string>& line, bool differs) {
      const std::string flora = FloraThatChanged(gene, key);
      if (differs && (!line || !flora.empty())) line = flora;
    };
    const bool hasLegs = before.frontLegPairs > 0 || after.frontLegPairs > 0;
    switch (gene.geneCategory) {
      case GeneCategory::BODY: return Note(body, before.body.DiffersFrom(after.body));
      case GeneCategory::LEGS: return Note(legs, hasLegs && before.legs.DiffersFrom(after.legs));
      case GeneCategory::HEAD: return Note(noseEars, before.noseEars.DiffersFrom(after.noseEars));
      case GeneCategory::PATTERN:
        // A pattern gene gets here only if one of the dogs shows a pattern, so a missing one is a
        // difference. Testing that first also keeps the dereference valid.
        return Note(body, !before.pattern || !after.pattern || before.pattern->DiffersFrom(*after.pattern) ||
                              before.patternInk.DiffersFrom(after.patternInk));
      case GeneCategory::MISC: return;
    }
  }

  std::string FloraThatChanged(GeneticProperty key) const {
    // The first fitting entry of the mapping wins, and of its species the first.
    for (const FloraMutationInfo& effect : floraMapping)
      if (std::ranges::count(effect.changedProperties, key) && !effect.uniqueFlora.empty())
        return effect.uniqueFlora.front();
    return "";
  }

  std::string FloraThatChanged(const Gene& gene, GeneticProperty key) const {
    const std::string flora = FloraThatChanged(key);
    return flora.empty() && gene.plusMinus ? FloraThatChanged(MinusOf(key)) : flora;
  }

  const DogFeatures &before, &after;
  const std::vector<FloraMutationInfo>& floraMapping;
  std::vector<Mutation> found;
  std::optional<std::string> body, legs, noseEars;  // set when that colour differs: the species that did it, if any
};

}  // namespace

std::vector<Mutation> FindMutations(const DogFeatures& before, const DogFeatures& after,
                                    const std::vector<FloraMutationInfo>& floraMapping) {
  return Comparison(before, after, floraMapping).Find();
}
