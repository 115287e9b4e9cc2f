/*
 * Names what a genome can hold: measured properties in one enum, traits that are present or absent
 * in the other. MasterDogGene uses the numbers directly as places in an array and a bitset, whose
 * sizes are the two counts here. GenomeLayout finds properties by name, from the keys of the
 * loaded genes. The order of bits in a genome follows that gene list and not the order of this
 * enum.
 */
#pragma once

// The vocabulary of the genome. Save files and dog codes hold these numbers and names: they never change.

// clang-format off

/// The numbers that a genome holds. "Plus" and "Minus" are the two halves of one value.
enum class GeneticProperty {
  // body material
  BodyMetallicPlus, BodyMetallicMinus, BodyGlossPlus, BodyGlossMinus, BodyEmissionColorRPlus,
  BodyEmissionColorRMinus, BodyEmissionColorGPlus, BodyEmissionColorGMinus, BodyEmissionColorBPlus,
  BodyEmissionColorBMinus, BodyColorRPlus, BodyColorRMinus, BodyColorGPlus, BodyColorGMinus, BodyColorBPlus,
  // The spelling matters as much as the number: a gene with the key "BodyColorB" and two halves is
  // looked up as "BodyColorBPlus" and "BodyColorBMinus".
  BodyColorBMinus,
  // leg material
  LegMetallicPlus, LegMetallicMinus, LegGlossPlus, LegGlossMinus, LegEmissionColorRPlus, LegEmissionColorRMinus,
  LegEmissionColorGPlus, LegEmissionColorGMinus, LegEmissionColorBPlus, LegEmissionColorBMinus, LegColorRPlus,
  LegColorRMinus, LegColorGPlus, LegColorGMinus, LegColorBPlus, LegColorBMinus,
  // nose and ear material
  NoseEarMetallicPlus, NoseEarMetallicMinus, NoseEarGlossPlus, NoseEarGlossMinus, NoseEarEmissionColorRPlus,
  NoseEarEmissionColorRMinus, NoseEarEmissionColorGPlus, NoseEarEmissionColorGMinus, NoseEarEmissionColorBPlus,
  NoseEarEmissionColorBMinus, NoseEarColorRPlus, NoseEarColorRMinus, NoseEarColorGPlus, NoseEarColorGMinus,
  NoseEarColorBPlus, NoseEarColorBMinus,
  // head parts
  NoseModAPlus, NoseModAMinus, HornSizePlus, HornSizeMinus, EarModAPlus, EarModAMinus, EarCurlLeft, EarCurlRight,
  SnoutModAPlus, SnoutModAMinus, SnoutModBPlus, SnoutModBMinus, SnoutModCPlus, SnoutModCMinus, HeadSizePlus,
  // A name without a "Plus" or "Minus" ending, such as this one, is matched by a gene whose key is
  // the whole name and which has no halves.
  HeadSizeMinus, HeadNumber,
  // body size, tail, wings
  BodyScaleXPlus, BodyScaleXMinus, BodyScaleZPlus, BodyScaleZMinus, BodyScaleYPlus, BodyScaleYMinus, BodyScaleYZPlus,
  BodyScaleYZMinus, BodyScaleGlobalPlus, BodyScaleGlobalMinus, TailScalePlus, TailScaleMinus, TailNum, WingSizePlus,
  WingSizeMinus,
  // legs
  LegScaleXZFrontPlus, LegScaleXZFrontMinus, LegScaleXZBackPlus, LegScaleXZBackMinus, LegScaleYFrontTopPlus,
  LegScaleYFrontTopMinus, LegScaleYFrontBotPlus, LegScaleYFrontBotMinus, LegScaleYBackTopPlus, LegScaleYBackTopMinus,
  LegScaleYBackBotPlus, LegScaleYBackBotMinus, StanceWidthFrontPlus, StanceWidthFrontMinus, StanceWidthBackPlus,
  StanceWidthBackMinus, LegPairsFront, LegPairsBack,
  // pattern
  PatternColorRPlus, PatternColorRMinus, PatternColorGPlus, PatternColorGMinus, PatternColorBPlus,
  PatternColorBMinus, PatternEmissionColorRPlus, PatternEmissionColorRMinus, PatternEmissionColorGPlus,
  PatternEmissionColorGMinus, PatternEmissionColorBPlus, PatternEmissionColorBMinus, PatternAlpha,
  PatternMetallicPlus, PatternMetallicMinus, PatternSmoothnessPlus, PatternSmoothnessMinus, PatternNum, PatternFlipX,
  // The last value is number 118. A value put in anywhere before it would shift the numbers of all
  // that follow.
  PatternFlipY, PatternInfo,
};
// Must be one more than the last number, as it sizes the property array of MasterDogGene, which is
// indexed without a range check.
inline constexpr int geneticPropertyCount = 119;

/// The traits that a dog has or has not.
enum class GeneticDomRecProperty {
  // NONE stands for a letter pair that shows no trait. MasterDogGene clears its bit after mapping,
  // so asking for it gives false.
  NONE, MISSING_FRONT_LEFT_LEG, MISSING_FRONT_RIGHT_LEG, MISSING_BACK_LEFT_LEG, MISSING_BACK_RIGHT_LEG,
  VOICE_PITCH_HIGH, VOICE_PITCH_LOW, VOICE_HOARSE, SMALL_PUPILS, EYELIDS, OBLONG_EYES, MULTI_PUPILS, TEETH, V_MOUTH,
  OPEN_MOUTH, TILTED_EARS, NUB_TAIL, STIFF_TAIL, SLIGHTLY_CURLED_TAIL, CURLED_TAIL, NO_TAIL, NO_PATTERN,
  SPLOTCH_PATTERN, STRIPE_PATTERN, REPEATING_PATTERN, LONG_EYES, HORIZONTAL_EYES, SPIRAL_EYES, TRIANGLE_EYES,
  MISSING_PUPIL_EYES, GEOMETRIC_EYES, DECORATIVE_EYES, LASHES_EYES, NO_WINGS, MISSING_LEFT_WING, MISSING_RIGHT_WING,
  WING_ISSUES, WING_FEATHERS, ALIGNMENT_NEUTRAL, ALIGNMENT_GOOD, ALIGNMENT_EVIL, FLAT_TAIL, BULBOUS_TAIL,
  REPEATED_TAIL, THIN_TAIL, TAIL_3D, NOSE_EXTRUSION, NOSE_SQUISH, NOSE_STRETCH, NOSE_FLAT, NOSE_REPEATED, EAR_FILLED,
  EAR_FLOPPY, EAR_PARTIAL_FLOP, EAR_SHARP, EAR_HALVED, EAR_CONIC, MOUTH_CHEEKS, MOUTH_MISSING_TEETH, MOUTH_POINTED,
  MOUTH_NEUTRAL, MOUTH_SMILE, MOUTH_FROWN, MOUTH_CUTOFF, MOUTH_WIGGLE, EAR_CURL_SYNCED, HORNS_TRADITIONAL,
  HORNS_CENTER, HORNS_NONE, HORNS_CURLED, HORNS_NUB, HORNS_THICK, HORNS_THIN,
};
// The size of the trait bitset: numbers 0 to 72, NONE included.
inline constexpr int geneticDomRecPropertyCount = 73;

// clang-format on
