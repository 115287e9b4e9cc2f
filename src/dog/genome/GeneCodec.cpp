#include "dog/genome/GeneCodec.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"

float GetFloatFromGeneSequence(std::string_view gene, float minVal, float maxVal) {
  int bits = 0, number = 0;
  for (const char c : gene) {
    if (c == '|') continue;
    number = number * 2 + (c == '1');
    if (++bits == maxGeneLen) break;
  }
  if (bits == 0) {
    Log::Error("Tried to get a float from an empty gene sequence. Returning its minimum value.");
    return minVal;
  }
  const float share = float(number) / float((1 << bits) - 1);
  const float value = (maxVal - minVal) * share + minVal;

  // Only a range that is the wrong way round can be left by far.
  if (value - 0.1f > maxVal)
    Log::Error("Generated a float " + std::to_string(value) + " larger than its max value " + std::to_string(maxVal));
  else if (value + 0.1f < minVal)
    Log::Error("Generated a float " + std::to_string(value) + " smaller than its min value " + std::to_string(minVal));
  return value < minVal ? minVal : std::min(value, maxVal);
}

std::string GetGeneSequenceFromValues(float neededVal, float minVal, float maxVal, int geneLen) {
  const int length = std::min(geneLen, maxGeneLen);
  if (length <= 0) return "";
  if (!(maxVal > minVal)) return std::string(geneLen, '0');

  const float value = std::isfinite(neededVal) ? std::clamp(neededVal, minVal, maxVal) : minVal;
  const float step = (maxVal - minVal) / float((1 << length) - 1);
  const int number = std::min(int(std::nearbyint((value - minVal) / step)), (1 << length) - 1);
  const std::string bits = GetBitsFromNumber(number, length);
  return geneLen <= maxGeneLen ? bits : bits + GetGeneSequenceFromValues(value, minVal, maxVal, geneLen - maxGeneLen);
}

int GetNumberFromBits(std::string_view bits) {
  int number = 0;
  for (const char c : bits) number = number * 2 + (c == '1');
  return number;
}

std::string GetBitsFromNumber(int number, int length) {
  std::string bits;
  for (; number > 0 || int(bits.size()) < length; number /= 2) bits.insert(bits.begin(), number % 2 ? '1' : '0');
  return bits;
}

std::string GenerateRandomGeneOfSize(int size, Random& random) {
  std::string bits(size, '0');
  for (char& bit : bits)
    if (random.Fraction() < 0.5f) bit = '1';
  return bits;
}
