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

float GeneReader::GetGrownMaximum(GeneticProperty key, float maxVal) {
  const Gene* growing = gene.GetGene(key);
  const int won = growing ? int(gene.GetGeneString(key).size()) - growing->length : 0;
  if (won >= 0) return won == 0 ? maxVal : growing->superMutationValueAddition * float(won) + maxVal;
  Log::Error("This dog code appears to have been manually edited and " + NameOf(key) +
             " is shorter than it should be. This should not be possible.");
  return maxVal;
}

float GeneReader::GetDynamicSeparatedFloatFromGene(GeneticProperty key, float minVal, float maxVal,
                                                   bool negativeValue) {
  const float most = negativeValue ? maxVal : GetGrownMaximum(key, maxVal);
  const float value = GetFloatFromGeneSequence(gene.GetGeneString(key), minVal, most);
  gene.SetGeneValues(key, {value, minVal, most, maxVal});
  return value;
}

int GeneReader::GetDynamicSeparatedIntFromGene(GeneticProperty key, float minVal, float maxVal) {
  const float most = GetGrownMaximum(key, maxVal);
  const int value = Round(GetFloatFromGeneSequence(gene.GetGeneString(key), minVal, most));
  gene.SetGeneValues(key, {float(value), minVal, most, maxVal});
  return value;
}

int GeneReader::GetSeededRandomValue(int startingValue, int min, int max) {
  const int value = (startingValue + seededRandom.Draw(min, max + 1)) % (max + 1);
  if (value < min || value > max) Log::Error("Invalid random value,");
  return value;
}

float GeneReader::GetSeededRandomValue(float startingValue, float min, float max) {
  const float shift = std::clamp(float(seededRandom.Draw(Round(min), Round(max) + 1)), min, max);
  return std::clamp(std::fmod(shift + startingValue, max + 0.1f), min, max);
}
