#include "dog/genome/gait/developer/GaitBreeding.h"

#include "dog/genome/Breeding.h"

std::vector<std::string> GaitBreeding::Breed(const std::vector<std::string>& genomes, const std::vector<float>& scores,
                                             Random& random) const {
  std::vector<std::string> children;
  for (size_t i = 0; i < genomes.size(); ++i) {
    const size_t a = GetWeightedRandomDog(scores, std::nullopt, random);
    const size_t b = GetWeightedRandomDog(scores, a, random);
    children.push_back(Child(genomes[a], genomes[b], random));
  }
  return children;
}

std::string GaitBreeding::Child(const std::string& a, const std::string& b, Random& random) const {
  std::string child = random.Fraction() <= crossoverRate ? CrossoverGenes(a, b, random) : a;
  for (char& bit : child)
    if (random.Chance(mutationRate)) bit = bit == '0' ? '1' : '0';
  return child;
}

size_t GaitBreeding::GetWeightedRandomDog(const std::vector<float>& scores, std::optional<size_t> avoid,
                                          Random& random) {
  size_t chosen = 0;
  float total = 0;
  for (size_t i = 1; i < scores.size(); ++i) {
    if (i == avoid) continue;
    const float newTotal = total + scores[i];
    if (random.Between(0, newTotal) >= total) chosen = i;
    total = newTotal;
  }
  return chosen;
}
