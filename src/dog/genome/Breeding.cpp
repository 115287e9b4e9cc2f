#include "dog/genome/Breeding.h"

#include <algorithm>

#include "dog/genome/GeneCodec.h"
#include "engine/base/Log.h"

std::string Breed(std::string_view a, std::string_view b, Random& random) {
  if (random.Fraction() <= crossoverRate) return CrossoverGenes(a, b, random);
  return std::string(random.Fraction() > 0.5f ? a : b);
}

std::string CrossoverGenes(std::string_view a, std::string_view b, Random& random) {
  std::string child;
  child.reserve(std::max(a.size(), b.size()));
  for (float cutChance = 1; !a.empty() && !b.empty(); cutChance *= 0.5f) {
    int limit = int(std::max(a.size(), b.size()));
    if (random.Fraction() < cutChance) limit = random.Whole(1, limit);
    const bool isFromA = random.Fraction() > 0.5f;
    CrossoverGenesInternal(limit, isFromA ? a : b, isFromA ? b : a, child);
  }
  return child;
}

void CrossoverGenesInternal(int limit, std::string_view& donor, std::string_view& follower, std::string& child) {
  const std::string_view stretch = donor.substr(0, std::max(limit, 1));
  child += stretch;
  donor.remove_prefix(stretch.size());

  // To the same part...
  size_t place = 0;
  for (auto left = std::ranges::count(stretch, separatorSymbol); left > 0; --left) {
    place = follower.find(separatorSymbol, place) + 1;
    if (place == 0)
      return Log::Error(
          "Something went wrong! Unable to find the appropriate amount of seperator symbols in gene B. This implies "
          "genes A and B have a different number of properites but this should not be possible.");
  }
  if (place == 0 && follower.starts_with(separatorSymbol)) return;  // its part is used up already

  // ... and to the same bit of it. A shorter part keeps its last bit, lest the child's part end up empty.
  const size_t bits = stretch.size() - (stretch.rfind(separatorSymbol) + 1);
  const size_t end = std::min(follower.find(separatorSymbol, place), follower.size());
  const bool isShorter = place + bits > end;
  follower.remove_prefix(!isShorter ? place + bits : end == follower.size() ? end : std::max(end - 1, place));
}

std::string BreedDomRecGenes(std::string_view a, std::string_view b, float stability, Random& random) {
  if (a.size() != b.size()) {
    Log::Error("Mismatched genetics!");
    return std::string(a);
  }
  std::string child;
  for (size_t i = 0; i + 1 < a.size(); i += 2)
    for (const std::string_view parent : {a, b}) child += parent[random.Fraction() >= 0.5f ? i : i + 1];

  const float flipRate = (1 - stability) * maxDomRecMutationRate;
  for (char& letter : child)
    if (random.Fraction() < flipRate) letter = letter == 'a' ? 'A' : 'a';
  return child;
}

std::string MutateGenome(std::string_view genome, bool allowSuperMutations, bool forceMutation, Random& random,
                         const GenomeLayout& layout) {
  const bool hasBits = genome.find_first_not_of(separatorSymbol) != genome.npos;
  std::string mutated;
  do {
    mutated = genome;
    for (char& bit : mutated)
      if (bit != separatorSymbol && random.Fraction() <= mutationRate) bit = bit == '0' ? '1' : '0';
    if (allowSuperMutations) mutated = SuperMutation(std::move(mutated), random, layout);
  } while (forceMutation && hasBits && mutated == genome);
  return mutated;
}

std::string SuperMutation(std::string genome, Random& random, const GenomeLayout& layout) {
  if (random.Fraction() > superMutationRate) return genome;
  const size_t first = genome.find(separatorSymbol);
  if (first == genome.npos) return genome;

  // A "|" belongs to the part that it ends.
  const size_t place = random.Whole(int(first) + 1, int(genome.size()) - 1);
  const size_t begin = genome.rfind(separatorSymbol, place - 1) + 1;
  const int length = int(std::min(genome.find(separatorSymbol, place), genome.size()) - begin);
  const size_t part = std::count(genome.begin(), genome.begin() + begin, separatorSymbol) - 1;
  if (part >= layout.GrowingParts().size()) {
    Log::Error("No super gene found for index: " + std::to_string(place));
    return genome;
  }
  const bool isLonger = length > layout.GrowingParts()[part].length;
  const bool grows = !isLonger || random.Fraction() >= 0.5f;
  if (grows && length < maxGeneLen) genome.insert(place, 1, random.Fraction() >= 0.5f ? '0' : '1');
  else if (isLonger && genome[place] != separatorSymbol) genome.erase(place, 1);
  return genome;
}
