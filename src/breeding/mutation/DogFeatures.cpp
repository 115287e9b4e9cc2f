/*
 * Takes a snapshot of a built dog from its genome and its looks, copying colours out of the
 * materials so that later changes to those don't reach it. Paint compares two surfaces by the
 * colour that is seen, with the glow mixed in.
 */
#include "breeding/mutation/DogFeatures.h"

#include "core/util/MathUtil.h"
#include "dog/genome/looks/DogLooks.h"

bool DogFeatures::Paint::DiffersFrom(const Paint& other) const {
  static constexpr float unseen = 0.05f;
  return MathUtil::ColorDifference(Seen(), other.Seen()) > unseen;
}

Color DogFeatures::Paint::Seen() const {
  static constexpr float gamma = 2.2f;
  const auto Add = [](float own, float glow) {
    // Both are raised to linear values, summed and brought back, so 0.5 with a glow of 0.5 gives
    // about 0.69, not 1.
    return std::pow(std::pow(own, gamma) + std::pow(glow, gamma), 1 / gamma);
  };
  return {Add(color.r, emission.r), Add(color.g, emission.g), Add(color.b, emission.b), color.a};
}

DogFeatures DogFeatures::Of(const Object& dog) {
  using enum GeneticDomRecProperty;
  const MasterDogGene& gene = *dog.Get<MasterDogGene>();
  const DogLooks& looks = *dog.Get<DogLooks>();
  const auto PaintOf = [](const std::shared_ptr<Material>& worn) { return Paint{worn->color, worn->emission}; };
  const auto Has = [&](GeneticDomRecProperty trait) { return gene.GetDomRecPropertyStatus(trait); };

  DogFeatures features;
  // A property without a value leaves its entry as DogFeatures made it.
  for (int key = 0; key < geneticPropertyCount; ++key)
    if (const GeneValue* value = gene.GetGeneValues(GeneticProperty(key))) features.values[key] = *value;
  features.randomSeed = gene.GetRandomSeed();
  features.body = PaintOf(looks.GetBodyMainMaterial());
  features.legs = PaintOf(looks.GetLegMaterial());
  features.noseEars = PaintOf(looks.GetNoseEarMaterial());
  if (const auto pattern = looks.GetBodyPatternMaterial()) features.pattern = PaintOf(pattern);
  features.patternTexture = looks.GetBodyPatternTexture();
  features.patternInk = {looks.geneColors.pattern};
  if (looks.chosenPatternType == PatternType::SPLOTCHES) features.splotches = looks.numImages;
  // A splotched pattern whose count is 0 can't flip.
  features.canPatternFlip = features.splotches > 0 || looks.chosenPatternType == PatternType::REPEATING;
  features.heads = looks.chosenHeadCount;
  features.tails = looks.chosenTailNumber;
  features.frontLegPairs = looks.frontLegPairs;
  features.backLegPairs = looks.backLegPairs;
  features.hasTail = looks.chosenTailType != TailType::NO_TAIL;
  features.hasHorns = looks.chosenHornType != HornType::NO_HORNS;
  // Wings count as gone only when both are missing; a dog with one wing still has wings here.
  features.hasWings = looks.chosenWingType != WingType::NO_WINGS &&
                      !(Has(WING_ISSUES) && Has(MISSING_LEFT_WING) && Has(MISSING_RIGHT_WING));
  return features;
}
