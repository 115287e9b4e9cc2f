// How many generations it takes until a pup shows the rare feature that a player breeds for.
#include <cstdio>

#include "DogReport.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/genome/looks/DogLooks.h"

int main() {
  using enum GeneticProperty;
  const DogTrial trial({});
  const DogLooks& ranges = *trial.dog->Get<DogLooks>();
  MasterDogGene gene;
  const auto Count = [&](GeneticProperty key, float most) {
    return GeneReader(gene).GetDynamicSeparatedIntFromGene(key, 1, most);
  };
  const auto HasSecondPair = [&](GeneticProperty key) {
    return GeneReader(gene).GetDynamicSeparatedFloatFromGene(key, ranges.legNumberMin, ranges.legNumberMax, false) >=
           2 * ranges.legNumberIncreaseRate;
  };
  const std::pair<const char*, std::function<bool()>> features[] = {
      {"two heads", [&] { return Count(HeadNumber, ranges.headnumMax) > 1; }},
      {"two tails", [&] { return Count(TailNum, ranges.tailNumMax) > 1 && ChooseTailType(gene) != TailType::NO_TAIL; }},
      {"six legs", [&] { return HasSecondPair(LegPairsFront) || HasSecondPair(LegPairsBack); }}};

  Random unused;
  for (const auto& [name, isThere] : features) {
    const auto Shows = [&, &test = isThere](const SaveableDogGene& pup) {
      gene.MapDogGene(&pup, false, false, unused);
      return test();
    };
    std::printf("%-10s", name);
    for (const int litterSize : {3, 4, 5}) {
      std::vector<float> generations;
      for (int seed = 0; seed < 300; ++seed) {
        Pedigree line(seed);
        int generation = 1;
        while (generation < 300 && std::ranges::none_of(line.NextLitter(litterSize), Shows)) ++generation;
        generations.push_back(float(generation));
      }
      std::printf("  litters of %d: %3.0f", litterSize, double(Median(generations)));
    }
    std::printf("  (median generations)\n");
  }
}
