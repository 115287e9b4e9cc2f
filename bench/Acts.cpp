// How many dogs bred from the base dog succeed in each act, and the medians of what was seen.
// Usage: bench_Acts [dogs] [act ...]; of a single act it also lists the dogs that fail.
#include <cstdio>

#include "dog/actions/developer/ActTrial.h"
#include "dog/body/developer/DogTrials.h"
#include "dog/genome/GenomeLayout.h"
#include "engine/base/Log.h"

/// Wings are rare, so those who are to fly get them: these traits forbid wings unless both letters are small.
static GrownDog DogFor(const std::string& act, int number) {
  GrownDog dog = BredDog(number);
  const std::vector<DominantRecessiveGene>& traits = GenomeLayout::OfDogs().domRecGenes;
  for (size_t i = 0; act == "fly" && i < traits.size(); ++i)
    if (traits[i].AA == GeneticDomRecProperty::NO_WINGS) dog.genome.domRecGene.replace(2 * i, 2, "aa");
  return dog;
}

static ActResult Try(const std::string& act, int number) {
  DogTrial trial(DogFor(act, number), number, TrialHeading(number));
  trial.isKeptAwake = false;
  const Ref<ActTrial> tried = trial.dog->Add<ActTrial>();
  tried->Perform(act);
  while (!tried->isOver) trial.Tick();
  return tried->result;
}

static float Median(const std::vector<ActResult>& results, float ActResult::*measure) {
  std::vector<float> values;
  for (const ActResult& result : results)
    if (result.isFit) values.push_back(result.*measure);
  std::ranges::sort(values);
  return values.empty() ? 0 : values[values.size() / 2];
}

static void PrintMedians(const std::vector<ActResult>& results) {
  for (const auto measure :
       {&ActResult::tilt, &ActResult::mostTilt, &ActResult::slope, &ActResult::leastSlope, &ActResult::rump,
        &ActResult::lift, &ActResult::drift, &ActResult::motion, &ActResult::toyWay})
    std::printf("%6.1f", Median(results, measure));
  std::printf("\n");
}

int main(int count, char** arguments) {
  Log::isPrinted = false;
  const int dogs = count > 1 ? std::atoi(arguments[1]) : 40;
  std::printf("act     puppies  adults  up again |  tilt  most slope least  rump  lift drift motion   toy\n");
  for (const std::string& act :
       count > 2 ? std::vector<std::string>(arguments + 2, arguments + count) : ActTrial::Acts()) {
    const auto results = Collect<ActResult>(dogs, [&](int number) { return Try(act, number); });
    int fit[2] = {}, good[2] = {}, upAgain = 0;
    for (int number = 0; number < dogs; ++number) {
      if (!results[number].isFit) continue;
      ++fit[number % 2];
      good[number % 2] += results[number].isGood;
      upAgain += results[number].standsAgain;
    }
    std::printf("%-7s %3d/%-3d %3d/%-3d %6d    |", act.c_str(), good[0], fit[0], good[1], fit[1], upAgain);
    PrintMedians(results);
    for (int number = 0; count == 3 && number < dogs; ++number) {
      if (!results[number].isFit || results[number].isGood) continue;
      std::printf("  dog %-3d fails                   |", number);
      PrintMedians({results[number]});
    }
    std::fflush(stdout);
  }
}
