/*
 * Maps the traits that a gene reports to one model type for each body part, to a pattern type, and
 * to a face and a mouth number. Each chooser wraps the gene in a Traits test and walks an ordered
 * list of conditions, and its closing return covers a dog that matches none of them. The choosers
 * share no state and do not call each other. Moving a line can change the looks of dogs that meet
 * several conditions at once.
 */
#include "dog/genome/looks/PartTypes.h"

#include "dog/genome/MasterDogGene.h"

using enum GeneticDomRecProperty;

namespace {

/// Whether a dog has all of these traits. In each list below the first line that holds decides.
struct Traits {
  // Held by reference, so a Traits must not outlive its gene; the choosers keep one only for the
  // length of a call.
  const MasterDogGene& gene;
  // The fold stops at the first trait that the gene lacks.
  bool operator()(auto... traits) const { return (gene.GetDomRecPropertyStatus(traits) && ...); }
};

}  // namespace

TailType ChooseTailType(const MasterDogGene& gene) {
  const Traits has{gene};
  if (has(NO_TAIL)) return TailType::NO_TAIL;
  if (has(TAIL_3D, NUB_TAIL, SLIGHTLY_CURLED_TAIL)) return TailType::LIFTED;
  if (has(TAIL_3D, THIN_TAIL, STIFF_TAIL)) return TailType::WHIP;
  if (has(TAIL_3D, REPEATED_TAIL, SLIGHTLY_CURLED_TAIL)) return TailType::CURL;
  if (has(TAIL_3D, REPEATED_TAIL, CURLED_TAIL)) return TailType::DOUBLE_CURL;
  if (has(TAIL_3D, FLAT_TAIL, REPEATED_TAIL)) return TailType::FERAL;
  if (has(TAIL_3D, FLAT_TAIL, BULBOUS_TAIL)) return TailType::TRI;
  // Has to stay below TRI, which also asks for BULBOUS_TAIL: above it, no tail could become TRI.
  if (has(TAIL_3D, BULBOUS_TAIL)) return TailType::BULBOUS;
  if (has(TAIL_3D, FLAT_TAIL)) return TailType::PADDLE;
  // A TAIL_3D tail that matched nothing above ends here, so the stiff and nub lines below see only
  // tails without that trait.
  if (has(TAIL_3D)) return TailType::PLUME;
  if (has(STIFF_TAIL, SLIGHTLY_CURLED_TAIL)) return TailType::STIFF_SLIGHTLY_CURLY;
  if (has(STIFF_TAIL, CURLED_TAIL)) return TailType::STIFF_CURLY;
  if (has(STIFF_TAIL)) return TailType::STIFF;
  if (has(NUB_TAIL)) return TailType::NUB;
  return TailType::FLOWY;
}

WingType ChooseWingType(const MasterDogGene& gene) {
  const Traits has{gene};
  if (has(NO_WINGS)) return WingType::NO_WINGS;
  // Both sides have to be missing. With only one missing, the lines below still choose a type.
  if (has(WING_ISSUES, MISSING_LEFT_WING, MISSING_RIGHT_WING)) return WingType::NO_WINGS;
  if (has(WING_FEATHERS, ALIGNMENT_NEUTRAL)) return WingType::PARADISE;
  if (has(WING_FEATHERS, ALIGNMENT_GOOD)) return WingType::ANGEL;
  if (has(WING_FEATHERS, ALIGNMENT_EVIL)) return WingType::VULTURE;
  // Feathers with none of the three alignments mean no wings; without this line they would fall
  // through to VESTIGAL.
  if (has(WING_FEATHERS)) return WingType::NO_WINGS;
  if (has(ALIGNMENT_EVIL)) return WingType::BAT;
  return WingType::VESTIGAL;
}

NoseType ChooseNoseType(const MasterDogGene& gene) {
  const Traits has{gene};
  // WIDE needs three traits and comes before SQUARE and PUG, which each need two of them and would
  // otherwise take its dogs.
  if (has(NOSE_SQUISH, NOSE_REPEATED, NOSE_EXTRUSION)) return NoseType::WIDE;
  if (has(NOSE_REPEATED, NOSE_SQUISH)) return NoseType::SQUARE;
  if (has(NOSE_REPEATED, NOSE_EXTRUSION)) return NoseType::PUG;
  if (has(NOSE_FLAT, NOSE_REPEATED)) return NoseType::MALLOW;
  if (has(NOSE_STRETCH, NOSE_FLAT)) return NoseType::TRIANGLE;
  if (has(NOSE_STRETCH)) return NoseType::GREYHOUND;
  if (has(NOSE_EXTRUSION)) return NoseType::BULB;
  if (has(NOSE_FLAT)) return NoseType::HALF_MALLOW;
  return NoseType::TYPE_A;
}

EarType ChooseEarType(const MasterDogGene& gene) {
  const Traits has{gene};
  if (has(EAR_FILLED, TILTED_EARS)) return EarType::TYPE_B;
  if (has(EAR_FILLED, EAR_HALVED)) return EarType::BLUNT;
  // Filled ears end here at the latest, so the sharp, floppy and conic traits matter only to ears
  // that are not filled.
  if (has(EAR_FILLED)) return EarType::TYPE_A;
  if (has(EAR_SHARP, EAR_CONIC, EAR_HALVED)) return EarType::TWISTED;
  if (has(EAR_SHARP, EAR_FLOPPY)) return EarType::BULBOUS;
  if (has(EAR_SHARP)) return EarType::CROSS;
  if (has(EAR_FLOPPY)) return EarType::BENT;
  if (has(EAR_CONIC)) return EarType::HORN;
  if (has(EAR_PARTIAL_FLOP)) return EarType::WAVY;
  return EarType::SHEPHERD;
}

HornType ChooseHornType(const MasterDogGene& gene) {
  const Traits has{gene};
  // Horns need a place first: without a centre or traditional one, the shape traits below do not
  // count.
  if (!has(HORNS_CENTER) && !has(HORNS_TRADITIONAL)) return HornType::NO_HORNS;
  if (has(HORNS_NONE)) return HornType::NO_HORNS;
  if (has(HORNS_NUB)) return HornType::NUB;
  if (has(HORNS_THICK)) return HornType::THICK;
  if (has(HORNS_THIN)) return HornType::THIN;
  if (has(HORNS_CURLED)) return HornType::CURLED;
  return HornType::NO_HORNS;
}

PatternType ChoosePatternType(const MasterDogGene& gene) {
  const Traits has{gene};
  if (has(NO_PATTERN)) return PatternType::NONE;
  if (has(SPLOTCH_PATTERN)) return PatternType::SPLOTCHES;
  if (has(STRIPE_PATTERN)) return PatternType::STRIPES;
  if (has(REPEATING_PATTERN)) return PatternType::REPEATING;
  return PatternType::NONE;
}

// Pairs are tested before single traits: OBLONG_EYES with HORIZONTAL_EYES gives 9, while
// OBLONG_EYES alone gives 2.
int ChooseFaceSet(const MasterDogGene& gene) {
  const Traits has{gene};
  if (has(OBLONG_EYES, MULTI_PUPILS)) return 6;
  if (has(SMALL_PUPILS, MULTI_PUPILS)) return 4;
  if (has(GEOMETRIC_EYES, SPIRAL_EYES)) return 5;
  if (has(LONG_EYES, HORIZONTAL_EYES)) return 10;
  if (has(OBLONG_EYES, HORIZONTAL_EYES)) return 9;
  if (has(MULTI_PUPILS, MISSING_PUPIL_EYES)) return 15;
  if (has(EYELIDS)) return 1;
  if (has(OBLONG_EYES)) return 2;
  if (has(SMALL_PUPILS)) return 3;
  if (has(TRIANGLE_EYES)) return 14;
  if (has(GEOMETRIC_EYES)) return 12;
  if (has(LASHES_EYES)) return 8;
  if (has(SPIRAL_EYES)) return 11;
  if (has(MISSING_PUPIL_EYES)) return 13;
  if (has(DECORATIVE_EYES)) return 7;
  return 0;
}

int ChooseMouth(const MasterDogGene& gene) {
  const Traits has{gene};
  if (has(TEETH, MOUTH_NEUTRAL)) return 0;
  if (has(V_MOUTH, OPEN_MOUTH)) return 3;
  if (has(TEETH, MOUTH_POINTED)) return 6;
  if (has(TEETH, MOUTH_CUTOFF)) return 7;
  if (has(TEETH, MOUTH_WIGGLE)) return 13;
  if (has(TEETH, MOUTH_FROWN)) return 4;
  if (has(TEETH, MOUTH_SMILE)) return 10;
  if (has(MOUTH_MISSING_TEETH, MOUTH_POINTED)) return 11;
  if (has(MOUTH_MISSING_TEETH)) return 8;
  // A neutral mouth that is also open goes on to the lines below and ends at 1 if none of them
  // holds.
  if (has(MOUTH_NEUTRAL) && !has(OPEN_MOUTH)) return 12;
  if (has(MOUTH_CHEEKS)) return 5;
  if (has(V_MOUTH)) return 2;
  if (has(MOUTH_FROWN)) return 9;
  return 1;
}
