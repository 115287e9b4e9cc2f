#pragma once
#include <string>
#include <string_view>

#include "engine/base/Random.h"

// A gene's bits as a number in a range: all zeros are its lower end, all ones its upper end.

/// Only so many bits carry a value. A growing gene may be longer.
inline constexpr int maxGeneLen = 20;

float GetFloatFromGeneSequence(std::string_view gene, float minVal, float maxVal);

/// The nearest that `geneLen` bits can say. Beyond 20 bits the code repeats.
std::string GetGeneSequenceFromValues(float neededVal, float minVal, float maxVal, int geneLen);

/// Bits as a whole number, and back in at least `length` bits.
int GetNumberFromBits(std::string_view bits);
std::string GetBitsFromNumber(int number, int length);

/// Each bit is 0 or 1 by a draw of its own.
std::string GenerateRandomGeneOfSize(int size, Random& random);
