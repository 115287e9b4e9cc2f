#pragma once
#include "dog/genome/GeneticProperty.h"
#include "dog/genome/looks/Pattern.h"

class MasterDogGene;

// The models that a dog can be put together from, and how its traits choose among them.

// clang-format off
enum class TailType {
  NO_TAIL, STIFF, STIFF_CURLY, FLOWY, NUB, STIFF_SLIGHTLY_CURLY, BULBOUS, FERAL, LIFTED, PADDLE, PLUME, WHIP, CURL,
  DOUBLE_CURL, TRI
};
// clang-format on
enum class WingType { NO_WINGS, ANGEL, BAT, PARADISE, VESTIGAL, VULTURE };
enum class NoseType { TYPE_A, BULB, GREYHOUND, HALF_MALLOW, MALLOW, PUG, SQUARE, TRIANGLE, WIDE };
enum class EarType { TYPE_A, TYPE_B, BLUNT, BENT, BULBOUS, HORN, CROSS, TWISTED, SHEPHERD, WAVY };
enum class HornType { NO_HORNS, CURLED, NUB, THICK, THIN };

TailType ChooseTailType(const MasterDogGene& gene);
WingType ChooseWingType(const MasterDogGene& gene);
NoseType ChooseNoseType(const MasterDogGene& gene);
EarType ChooseEarType(const MasterDogGene& gene);
HornType ChooseHornType(const MasterDogGene& gene);
PatternType ChoosePatternType(const MasterDogGene& gene);

/// The dog's eyes among the 16 sets of them, and its mouth among 14.
int ChooseFaceSet(const MasterDogGene& gene);
int ChooseMouth(const MasterDogGene& gene);
