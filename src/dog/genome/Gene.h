#pragma once
#include "dog/genome/GeneticProperty.h"
#include "dog/genome/GeneticVersion.h"
#include "engine/base/Curve.h"

// The entries of the two lists that lay out every genome: data/Dogs/Genes.json and data/Dogs/Traits.json.

enum class GeneType {
  STANDARD,  // a fixed number of bits
  SUPER,     // bits behind a "|", whose number grows and shrinks over the generations
  LOOPED     // equal chunks of bits, read one after the other, over and over
};

/// The tabs of the dog builder.
enum class GeneCategory { BODY, LEGS, HEAD, PATTERN, MISC };

/// How a change of the gene is shown after a mutation. Colours are compared on the finished dog.
enum class GeneSwapCategory { LEG_SWAP, BODY_SWAP, HEAD_SWAP, COLOR_SWAP };

struct Gene {
  GeneticVersion version = GeneticVersion::ZERO;  // when it joined the genome; older ones have no bits for it
  std::string key;                                // the name of its property, without "Plus" or "Minus"
  std::string readableName;                       // for developers
  std::string localizedName;                      // the term that names it to players
  int length = 10;                                // bits; of one chunk for LOOPED, at birth of the line for SUPER
  int loopCount = 2;                              // chunks of a LOOPED gene
  float superMutationValueAddition = 0;           // SUPER: each further bit lifts the upper end of the range so much
  GeneType geneType = GeneType::STANDARD;
  GeneCategory geneCategory = GeneCategory::BODY;
  GeneSwapCategory geneSwapCategory = GeneSwapCategory::LEG_SWAP;
  Curve customCurve{{{0, 0}, {1, 1}}};  // over a life from 0 to 1: how early the gut flora can change it
  bool plusMinus = false;               // two halves, "Plus" then "Minus"; the value is their difference
  bool discrete = true;                 // LOOPED: a pill's value fills one chunk and clears the others
  FIELDS(version, key, readableName, localizedName, length, loopCount, superMutationValueAddition, geneType,
         geneCategory, geneSwapCategory, customCurve, plusMinus, discrete)
};

/// The two letters of a trait: one from each parent.
enum class TraitType { HOMO_DOM_AA, HET_Aa, HOMO_SUB_aa };

inline const char* LettersOf(TraitType type) {
  return type == TraitType::HOMO_DOM_AA ? "AA" : type == TraitType::HET_Aa ? "Aa" : "aa";
}

struct DominantRecessiveGene {
  GeneticVersion version = GeneticVersion::ZERO;
  GeneticDomRecProperty AA = GeneticDomRecProperty::NONE;  // what each pair of letters gives the dog
  GeneticDomRecProperty Aa = GeneticDomRecProperty::NONE;
  GeneticDomRecProperty aa = GeneticDomRecProperty::NONE;
  TraitType defaultValue = TraitType::HOMO_DOM_AA;  // of a base dog, and of one that is older than the trait
  FIELDS(version, AA, Aa, aa, defaultValue)

  GeneticDomRecProperty PropertyOf(TraitType type) const {
    return type == TraitType::HOMO_DOM_AA ? AA : type == TraitType::HET_Aa ? Aa : aa;
  }
};
