/*
 * Turns the bits of single properties into numbers within the caller's range and stores each
 * result, with that range, in the dog's MasterDogGene. Growing genes first have their upper end
 * moved by GetWonRange. Both seeded overloads draw from one shared source, so adding, dropping or
 * moving a call can change the details read after it.
 */
#include "dog/genome/GeneReader.h"

#include <algorithm>
#include <cmath>

#include "dog/genome/GeneCodec.h"
#include "engine/base/Log.h"

static int Round(float value) {
  return int(std::nearbyint(value));  // halves to the even neighbour
}

float GeneReader::GetFloatFromGene(GeneticProperty key, float minVal, float maxVal) {
  const float value = GetFloatFromGeneSequence(gene.GetGeneString(key), minVal, maxVal);
  gene.SetGeneValues(key, {value, minVal, maxVal, maxVal});
  return value;
}

int GeneReader::GetIntFromGene(GeneticProperty key, float minVal, float maxVal) {
  const int value = Round(GetFloatFromGeneSequence(gene.GetGeneString(key), minVal, maxVal));
  gene.SetGeneValues(key, {float(value), minVal, maxVal, maxVal});
  return value;
}

// Counts the bits beyond the gene's starting length: with length 10, 12 bits now and 0.25 for
// each, the range gains 0.5.
float GeneReader::GetWonRange(GeneticProperty key) const {
  const Gene* growing = gene.GetGene(key);
  if (!growing) return 0;
  return growing->superMutationValueAddition * float(int(gene.GetGeneString(key).size()) - growing->length);
}

float GeneReader::GetDynamicSeparatedFloatFromGene(GeneticProperty key, float minVal, float maxVal,
                                                   bool negativeValue) {
  const float won = GetWonRange(key);
  if (won < 0)
    Log::Error("This dog code appears to have been manually edited and " + NameOf(key) +
               " is shorter than it should be. This should not be possible.");
  // A "Minus" half keeps maxVal whatever its length. Otherwise a maxVal of 2 with 0.5 won gives
  // 2.5, and a negative gain counts as 0.
  const float most = negativeValue ? maxVal : std::max(won, 0.f) + maxVal;
  const float value = GetFloatFromGeneSequence(gene.GetGeneString(key), minVal, most);
  gene.SetGeneValues(key, {value, minVal, most, maxVal});
  return value;
}

int GeneReader::GetDynamicSeparatedIntFromGene(GeneticProperty key, float minVal, float maxVal) {
  const std::string_view bits = gene.GetGeneString(key);
  const float won = GetWonRange(key), most = won + maxVal;
  // Stays the result when the gene is too short.
  float value = minVal;
  if (won >= 0) {
    value = GetFloatFromGeneSequence(bits, minVal, most);
  } else {
    Log::Error("Invalid gene: " + std::string(bits) + " for key: " + NameOf(key));
    Log::Error("Actual size lower than expected size. This likely means it was tampered with manually.");
  }
  const int count = Round(value);
  gene.SetGeneValues(key, {float(count), minVal, most, maxVal});
  return count;
}

int GeneReader::GetSeededRandomValue(int startingValue, int min, int max) {
  const int drawn = seededRandom.Draw(min, max + 1);
  // Also keeps a max of -1 from making the divisor below zero.
  if (max < 0) return min;  // there is nothing to choose from
  const int value = (startingValue + drawn) % (max + 1);
  if (value < min || value > max) Log::Error("Invalid random value,");
  return value;
}

float GeneReader::GetSeededRandomValue(float startingValue, float min, float max) {
  const float shift = std::clamp(float(seededRandom.Draw(Round(min), Round(max) + 1)), min, max);
  // The extra 0.1 lets a sum equal to max stay there: with max 2, a sum of 2 stays 2, while 2.5
  // wraps to about 0.4.
  return std::clamp(std::fmod(shift + startingValue, max + 0.1f), min, max);
}
