#pragma once
#include <string>

#include "engine/base/Fields.h"

enum class CrystalType { BIG, SMALL, REVERSE, UNSTABLE, INVERT, STANDARD };

/// A stone that changes the bits of a gene in a way of its own. Only developers come by one.
struct Crystal {
  std::string crystalName, crystalDescription, iconSprite;
  CrystalType crystalType = CrystalType::STANDARD;
  bool swapLegs = false, swapBody = false, swapHead = false, swapColor = false;
  float smallMutationAmount = 10;  // in hundredths of a gene's range
  FIELDS(crystalName, crystalDescription, iconSprite, crystalType, swapLegs, swapBody, swapHead, swapColor,
         smallMutationAmount)

  /// As many bits as it was given.
  std::string MutateGene(std::string gene, const std::string& geneName, bool discreteLoopedGene) const;
};
