/*
 * Holds a table from each effect to its term and to a function that changes genes. A request finds
 * its row, builds a MutationStep for this dog and this age, and runs the row's function with the
 * dog's looks. The functions only choose properties and targets; how far a gene moves is left to
 * the step. Colours need the looks as well, since colour genes hold differences from the colour of
 * a material and not colours themselves.
 */
#include "gut_garden/flora/GutFloraMutations.h"

#include "core/util/MathUtil.h"
#include "dog/genome/looks/DogLooks.h"
#include "engine/scene/World.h"
#include "gut_garden/flora/MutationStep.h"
#include "presentation/terms/Terms.h"

namespace {

using Mutation = std::function<void(MutationStep&, const DogLooks&)>;

// --- sizes and finishes

using Pairs = std::vector<GeneticProperty>;  // each by its "Plus" half

// Sends each Plus half towards 1 and its Minus half towards 0, both in the default range up to 1.
// The list is captured by value, because the function is kept in the table long after the caller's
// list is gone.
Mutation More(const Pairs& pairs) {
  return [pairs](MutationStep& step, const DogLooks&) {
    for (const GeneticProperty pair : pairs) step.ModifyPlusMinusProperty(pair, {1}, {0});
  };
}

// The mirror image of More. An effect and its opposite work on the same pairs, so one first takes
// back what the other has done.
Mutation Less(const Pairs& pairs) {
  return [pairs](MutationStep& step, const DogLooks&) {
    for (const GeneticProperty pair : pairs) step.ModifyPlusMinusProperty(pair, {0}, {1});
  };
}

// --- colours

constexpr Color colorWhite{1, 1, 1}, colorHam{1, 0.71f, 0.91f}, colorBrown{0.8f, 0.5f, 0.22f};
constexpr Color colorOrange{1, 0.5f, 0}, colorPink{1, 0.55f, 1}, colorYellow{1, 1, 0}, colorBlue{0, 0, 1};
constexpr Color colorGreen{0, 1, 0}, colorLightGreen{0.4f, 1, 0.4f}, colorDarkGreen{0, 0.6f, 0};
constexpr Color colorBlack{0, 0, 0}, colorPurple{0.6f, 0, 0.6f};

/// The parts of a dog that share a colour.
struct ColorGroup {
  // Both must name the Plus half of red, because PairOfChannel counts on from there.
  GeneticProperty color, glow;  // the pairs of red; those of green and blue follow
  DogLooks::MaterialRange DogLooks::*material;
  Color ColorScheme::*present;
};

// Relies on the order of the enum: Plus and Minus of one channel stand side by side, and red,
// green and blue follow each other. Green is therefore 2 places after red, and blue 4.
GeneticProperty PairOfChannel(GeneticProperty red, int channel) {
  return GeneticProperty(int(red) + 2 * channel);
}

// Turns a target colour into targets for the genes, channel by channel. From a base of 0.2 to a
// target of 0.8, Plus goes to 0.6 and Minus to 0; from 0.8 to 0.2, Plus goes to 0 and Minus to
// 0.6.
void MoveColor(MutationStep& step, GeneticProperty red, Color base, Color target, const DogLooks::ColorRange& range) {
  for (int channel = 0; float Color::*of : {&Color::r, &Color::g, &Color::b}) {
    const float rise = target.*of - base.*of;
    // The range's two ends serve as the sizes of the two halves: `max` bounds the rise and `min`
    // the fall, which is why `min` is passed as an upper limit too.
    step.ModifyPlusMinusProperty(PairOfChannel(red, channel++), {std::max(rise, 0.f), range.max.*of},
                                 {std::max(-rise, 0.f), range.min.*of});
  }
}

/// The group's glow fades meanwhile.
void ColorMutation(MutationStep& step, const DogLooks& looks, const ColorGroup& group, Color newColor) {
  const DogLooks::MaterialRange& material = looks.*group.material;
  MoveColor(step, group.color, material.color, newColor, material.colorRange);
  // Black as the target means that Plus goes to 0 and Minus to the material's own emission. Where
  // the material has none, both halves go to 0.
  MoveColor(step, group.glow, material.emission, colorBlack, material.emissionRange);
}

// One function paints several groups. Each channel of each group draws its own step, so on the way
// the colours do not advance evenly.
Mutation Paint(const std::vector<ColorGroup>& groups, Color newColor) {
  return [groups, newColor](MutationStep& step, const DogLooks& looks) {
    for (const ColorGroup& group : groups) ColorMutation(step, looks, group, newColor);
  };
}

// --- the table

struct EffectRow {
  // The key that RowOf looks for. If an effect stood in two rows, only the first would be used.
  GutFloraMutationEffect effect;
  const char* term;  // after "Flora/EFFECT_"
  Mutation mutation;
};

// Builds the whole table. The lists and groups here are locals, so the functions that use them
// hold copies; a capture by reference would dangle as soon as this returns.
std::vector<EffectRow> AllEffects() {
  using enum GeneticProperty;
  using enum GutFloraMutationEffect;
  const Pairs legLength{LegScaleYBackBotPlus, LegScaleYBackTopPlus, LegScaleYFrontBotPlus, LegScaleYFrontTopPlus};
  const Pairs legThickness{LegScaleXZFrontPlus, LegScaleXZBackPlus};
  const Pairs stanceWidth{StanceWidthBackPlus, StanceWidthFrontPlus};
  const Pairs fullGloss{BodyGlossPlus, LegGlossPlus, NoseEarGlossPlus};
  const Pairs fullMetal{BodyMetallicPlus, LegMetallicPlus, NoseEarMetallicPlus};
  const ColorGroup body{BodyColorRPlus, BodyEmissionColorRPlus, &DogLooks::bodyMat, &ColorScheme::coat};
  const ColorGroup legs{LegColorRPlus, LegEmissionColorRPlus, &DogLooks::legMat, &ColorScheme::limb};
  // A pattern's genes count from the coat's colour, not from the white of its own material.
  const ColorGroup pattern{PatternColorRPlus, PatternEmissionColorRPlus, &DogLooks::bodyMat, &ColorScheme::pattern};
  const ColorGroup noseEars{NoseEarColorRPlus, NoseEarEmissionColorRPlus, &DogLooks::noseEarMat, &ColorScheme::mark};
  const std::vector<ColorGroup> allGroups{body, legs, pattern, noseEars};

  const auto RandomMutations = [](MutationStep& step, const DogLooks&) { step.RandomMutations(); };
  // This property is moved as a single value and not as a pair, so it has one target and no Minus
  // half to clear first.
  const auto PatternIntensityMutation = [](MutationStep& step, const DogLooks&) {
    step.ModifyStandardProperty(PatternAlpha, 1);
  };
  // Back and front are changed separately, each with its own flips and its own chance of an added
  // bit, so their numbers can come to differ.
  const auto LegNumberMutation = [](MutationStep& step, const DogLooks&) {
    step.MutateSuperProperty(LegPairsBack);
    step.MutateSuperProperty(LegPairsFront);
  };
  const auto MatteMutation = [=](MutationStep& step, const DogLooks& looks) {
    Less(fullGloss)(step, looks);
    Less(fullMetal)(step, looks);
  };
  // Sends both halves of each colour and glow to 0, where the genes no longer shift the material's
  // own colour. The default range of 1 will do here, since 0 is the same point in a range of any
  // size. That makes 4 groups times 2 times 3 channels, 24 pairs in all.
  const auto DefaultColorMutation = [=](MutationStep& step, const DogLooks&) {
    for (const ColorGroup& group : allGroups)
      for (const GeneticProperty red : {group.color, group.glow})
        for (int channel = 0; channel < 3; ++channel) step.ModifyPlusMinusProperty(PairOfChannel(red, channel), {}, {});
  };
  // From what the genes say: what is drawn has been harmonised, and the genes would drift after it.
  const auto DesaturatedColorsMutation = [=](MutationStep& step, const DogLooks& looks) {
    // The target is worked out anew at each call from the colour that the genes give now, unlike
    // the fixed colours of Paint.
    for (const ColorGroup& group : allGroups)
      ColorMutation(step, looks, group,
                    MathUtil::DesaturateColorByPercentage(looks.geneColors.*group.present, 0.75f, 0.25f));
  };
  // Effects that share a pair pull against each other, even where their names do not show it:
  // DROOPY_FACE and INVERTED_SNOUT are the two directions of SnoutModAPlus. A new effect needs a
  // row here, or it changes nothing and has no readable name.
  return {
      {LONG_LEGS, "LONGLEGS", More(legLength)},
      {SHORT_LEGS, "SHORTLEGS", Less(legLength)},
      {THICK_BODY, "THICKBODY", More({BodyScaleYZPlus})},
      {THIN_BODY, "THINBODY", Less({BodyScaleYZPlus})},
      {LONG_BODY, "LONGBODY", More({BodyScaleXPlus})},
      {SHORT_BODY, "SHORTBODY", Less({BodyScaleXPlus})},
      {BIG, "BIG", More({BodyScaleGlobalPlus})},
      {SMALL, "SMALL", Less({BodyScaleGlobalPlus})},
      {DROOPY_FACE, "DROOPYFACE", Less({SnoutModAPlus})},
      {BROWN_BODY, "BROWNBODY", Paint({body}, colorBrown)},
      {HAM_COLORED_BODY, "HAMBODY", Paint({body}, colorHam)},
      {ORANGE_SKIN, "ORANGECOL", Paint(allGroups, colorOrange)},
      {YELLOW_PATTERN, "YELLOWPATT", Paint({pattern}, colorYellow)},
      {RANDOM_MUTATIONS, "RANDOMMUTATIONS", RandomMutations},
      {DEFAULT_COLORS, "DEFAULTCOL", DefaultColorMutation},
      {BROWN_EVERYTHING, "BROWNCOL", Paint(allGroups, colorBrown)},
      {LEG_COUNT, "LEGNUMBER", LegNumberMutation},
      {YELLOW_SKIN, "YELLOWCOL", Paint(allGroups, colorYellow)},
      {LONG_SNOUT, "LONGSNOUT", More({SnoutModBPlus})},
      {SHORT_SNOUT, "SHORTSNOUT", Less({SnoutModBPlus})},
      {LONG_EARS, "LONGEARS", More({EarModAPlus})},
      {SHORT_EARS, "SHORTEARS", Less({EarModAPlus})},
      {BIG_NOSE, "BIGNOSE", More({NoseModAPlus})},
      {TINY_NOSE, "TINYNOSE", Less({NoseModAPlus})},
      {INVERTED_SNOUT, "INVERTEDSNOUT", More({SnoutModAPlus})},
      {WIDE_STANCE, "WIDESTANCE", More(stanceWidth)},
      {NARROW_STANCE, "NARROWSTANCE", Less(stanceWidth)},
      {THICK_LEGS, "THICKLEGS", More(legThickness)},
      {SKINNY_LEGS, "SKINNYLEGS", Less(legThickness)},
      {GLOSSY_SHEEN, "GLOSSYSHEEN", More(fullGloss)},
      {METALLIC_SHEEN, "METALSHEEN", More(fullMetal)},
      {MATTE_FINISH, "MATTEFINISH", MatteMutation},
      {INTENSE_PATTERN, "INTENSEPATT", PatternIntensityMutation},
      {FLAT_BODY, "FLATBODY", Less({BodyScaleZPlus})},
      {TALL_BODY, "TALLBODY", More({BodyScaleZPlus})},
      {GREEN_SKIN, "GREENCOL", Paint(allGroups, colorGreen)},
      {BLACK_PATTERN, "BLACKPATT", Paint({pattern}, colorBlack)},
      {YELLOW_BODY, "YELLOWBODY", Paint({body}, colorYellow)},
      {BIG_TAIL, "BIGTAIL", More({TailScalePlus})},
      {TINY_TAIL, "TINYTAIL", Less({TailScalePlus})},
      {PURPLE_BODY, "PURPLEBODY", Paint({body}, colorPurple)},
      {ORANGE_NOSE_EARS, "ORANGENOSEEAR", Paint({noseEars}, colorOrange)},
      {WHITE_BODY, "WHITEBODY", Paint({body}, colorWhite)},
      {WHITE_LEGS, "WHITELEGS", Paint({legs}, colorWhite)},
      {BLACK_BODY, "BLACKBODY", Paint({body}, colorBlack)},
      {DESATURATED_COLORS, "DESATURATEDCOL", DesaturatedColorsMutation},
      {BIG_WINGS, "BIGWINGS", More({WingSizePlus})},
      {TINY_WINGS, "TINYWINGS", Less({WingSizePlus})},
      {BIG_HEAD, "BIGHEAD", More({HeadSizePlus})},
      {TINY_HEAD, "TINYHEAD", Less({HeadSizePlus})},
      {WHITE_PATTERN, "WHITEPATTERN", Paint({pattern}, colorWhite)},
      {PINK_LEGS, "PINKLEGS", Paint({legs}, colorPink)},
      {BLUE_LEGS, "BLUELEGS", Paint({legs}, colorBlue)},
      {BLUE_NOSE_EARS, "BLUENOSEEARS", Paint({noseEars}, colorBlue)},
      {WIDE_BODY, "WIDEBODY", More({BodyScaleYPlus})},
      {NARROW_BODY, "NARROWBODY", Less({BodyScaleYPlus})},
      {GREEN_BODY, "GREENBODY", Paint({body}, colorGreen)},
      {LIGHT_GREEN_LEGS, "LIGHTGREENLEGS", Paint({legs}, colorLightGreen)},
      {DARK_GREEN_PATTERN, "DARKGREENPATTERN", Paint({pattern}, colorDarkGreen)},
      {BIG_HORNS, "BIGHORNS", More({HornSizePlus})},
      {TINY_HORNS, "TINYHORNS", Less({HornSizePlus})},
  };
}

// Gives null for an effect without a row, so callers have to check. The pointer stays valid,
// because the table is static and is not changed once built.
const EffectRow* RowOf(GutFloraMutationEffect effect) {
  static const std::vector<EffectRow> rows = AllEffects();
  const auto found = std::ranges::find(rows, effect, &EffectRow::effect);
  return found == rows.end() ? nullptr : &*found;
}

}  // namespace

void GutFloraMutations::MutateGeneFromEffect(MasterDogGene& geneRef, GutFloraMutationEffect effect, DogAge newAge,
                                             float mutationRate, FloraMutationInfo& infoRef) {
  const EffectRow* row = RowOf(effect);
  if (!row) return Log::Error("No implementation for effect: " + std::to_string(int(effect)));
  // A new step for each effect: it fixes the age and the rate, and writes the properties it
  // touches into the caller's record.
  MutationStep step(geneRef, newAge, mutationRate, infoRef, geneRef.object->world.random);
  // The looks are dereferenced without a check, so the dog must have them by now.
  row->mutation(step, *geneRef.object->Get<DogLooks>());
}

std::string GutFloraMutations::GetReadableNameForMutationEffect(GutFloraMutationEffect effect) {
  if (const EffectRow* row = RowOf(effect)) return TextOfTerm((std::string("Flora/EFFECT_") + row->term).c_str());
  Log::Error("No readable name exists for effect: " + std::to_string(int(effect)));
  return "Unknown Mutation";
}
