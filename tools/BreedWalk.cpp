// Breeds the walk of all dogs, on all processors, and writes it to the data file that ships.
//
//   tool_BreedWalk [minutes] [seed] [file]
//
// Whoever has changed a dog's sizes, weights, joints or physics runs it again; ten minutes are enough. It goes on from
// the walk in the file (data/Dogs/Walk.json). Each candidate walks dogs of all sizes and headings; what it scored on
// one generation's dogs counts on in the next, and in a final the best ones have to beat the walk so far. bench_Walks
// tells how good the result is: it uses other dogs.
#include <cmath>
#include <cstdio>
#include <ctime>
#include <fstream>

#include "dog/body/developer/WalkTrials.h"
#include "dog/genome/gait/DogGeneManager.h"
#include "dog/genome/gait/WalkGenome.h"
#include "dog/genome/gait/developer/GaitBreeding.h"

static constexpr int population = 40, elite = 8, dogsEach = 48;

/// Plain memory, since other processes fill in the scores.
struct Walk {
  char genome[walkGenomeSize + 1];
  Vector3 factors;  // of the left side; the right side mirrors x and y
  float starts[4];  // left rear, left front, right rear, right front; shares of the cycle
  float total;      // score of all dogs that it has walked
  int dogs;

  float Mean() const { return dogs > 0 ? total / float(dogs) : -1; }
  float Score() const { return Mean() - 0.5f / std::sqrt(float(std::max(dogs, 1))); }  // few dogs prove little

  void GiveTo(DogTrial& trial) const {
    LegController& hub = *trial.hub;
    hub.leftLegWalkModifier = factors;
    hub.rightLegWalkModifier = factors * Vector3{-1, -1, 1};
    hub.leftWalkStartOffset = starts[0];
    hub.leftWalkEndOffset = starts[1];
    hub.rightWalkStartOffset = starts[2];
    hub.rightWalkEndOffset = starts[3];
    hub.SetupWalkingGroups();
    trial.dog->Get<DogGeneManager>()->SetWalkGenome(genome);
  }
};

static Walk PresentWalk() {
  const DogTrial trial({});
  const LegController& hub = *trial.hub;
  Walk walk{
      .factors = hub.leftLegWalkModifier,
      .starts = {hub.leftWalkStartOffset, hub.leftWalkEndOffset, hub.rightWalkStartOffset, hub.rightWalkEndOffset}};
  trial.dog->Get<DogGeneManager>()->GetWalkGenome().copy(walk.genome, walkGenomeSize);
  return walk;
}

/// Plain bodies of all sizes and dogs grown from genomes in turn; none of them is one of the benches'.
static TrialDog BreedingDog(int number) {
  static constexpr int first = 100'000;
  return number % 2 ? TrialDog(RandomGrownDog(first + number)) : TrialDog(TrialBuild(first + number / 2));
}

/// Above 2 for a dog that walks 8 metres times its scale in 10 seconds, calmly and without a fall.
static float ScoreOfWalking(DogTrial& trial, int number) {
  const WalkResult result = TryWalking(trial, float(number % 5 - 2) * 18, 10);
  const float way = std::clamp(result.distance / 5, -0.2f, 1.6f);
  return way * result.upright * result.upright - 0.2f * float(std::min(result.falls, 3)) + (result.IsGood() ? 1.f : 0) -
         0.1f * std::min(result.wobble, 6.f);
}

/// A gait that strays has to stop and turn again and again, which only shows on the way to something near.
static float ScoreOfReaching(DogTrial& trial, int number) {
  static constexpr float longest = 16;
  const float seconds = TryReaching(trial, float(number * 77 % 360), 2.5f + 5 * trial.scale, longest);
  return seconds < 0 ? 0 : 0.5f + 3 * (1 - seconds / longest);
}

static void Judge(Walk& walk, int firstDog, float hopeless) {
  for (int number = firstDog; number < firstDog + dogsEach; ++number) {
    if (walk.dogs >= 6 && walk.Mean() < hopeless) return;
    DogTrial trial(BreedingDog(number), number, TrialHeading(number));
    walk.GiveTo(trial);
    walk.total += number % 3 == 2 ? ScoreOfReaching(trial, number) : ScoreOfWalking(trial, number);
    ++walk.dogs;
  }
}

/// The best of a few walks on the same dogs, and on many: a generation's favourite may only have been lucky.
static Walk Winner(std::vector<Walk> walks) {
  static constexpr int rounds = 20, firstDog = 1'000'000;
  walks = Collect<Walk>(int(walks.size()), [&](int i) {
    Walk walk = walks[i];
    walk.total = 0;
    walk.dogs = 0;
    for (int round = 0; round < rounds; ++round) Judge(walk, firstDog + round * dogsEach, -1);
    return walk;
  });
  const Walk winner = std::ranges::max(walks, {}, &Walk::Mean);
  std::printf("final on %d dogs: best %.3f, the walk so far %.3f\n", winner.dogs, double(winner.Mean()),
              double(walks.back().Mean()));
  return winner;
}

static Walk ChildOf(const Walk& mother, const Walk& father, Random& random) {
  Walk child = mother;
  child.total = 0;
  child.dogs = 0;
  static constexpr GaitBreeding breeding{.mutationRate = 0.012f};
  breeding.Child(mother.genome, father.genome, random).copy(child.genome, walkGenomeSize);
  for (float* factor : {&child.factors.x, &child.factors.y, &child.factors.z})
    if (random.Chance(0.2f)) *factor = std::clamp(*factor * random.Between(0.75f, 1.3f), 0.1f, 4.f);
  if (random.Chance(0.1f)) std::ranges::copy(father.starts, child.starts);
  const auto Shift = [&](int leg, float by) { child.starts[leg] = std::fmod(child.starts[leg] + by + 1, 1.f); };
  if (random.Chance(0.2f)) {  // the front legs against the rear ones, the same on both sides
    const float shift = random.Between(-0.06f, 0.06f);
    Shift(1, shift);
    Shift(3, shift);
  }
  return child;
}

static void Write(const Walk& walk, const std::string& file) {
  const auto [x, y, z] = walk.factors;
  char text[2000];
  std::snprintf(
      text, sizeof text,
      R"(// How all dogs walk, bred by tool_BreedWalk: torque curves as bits, factors of their torques for either side, and when
// in the cycle the rear (start) and the front legs (end) of each side begin.
{
  "components": {
    "DogGeneManager": {
      "walkGenomeSeed": "%s"
    },
    "LegController": {
      "leftLegWalkModifier": [%.3f, %.3f, %.3f], "rightLegWalkModifier": [%.3f, %.3f, %.3f],
      "leftWalkStartOffset": %.3f, "leftWalkEndOffset": %.3f, "rightWalkStartOffset": %.3f, "rightWalkEndOffset": %.3f
    }
  }
}
)",
      walk.genome, double(x), double(y), double(z), double(-x), double(-y), double(z), double(walk.starts[0]),
      double(walk.starts[1]), double(walk.starts[2]), double(walk.starts[3]));
  std::ofstream(file) << text;
}

int main(int argc, char** argv) {
  const float minutes = argc > 1 ? std::strtof(argv[1], nullptr) : 10;
  Random random(argc > 2 ? std::atoi(argv[2]) : 1);
  const std::string file = argc > 3 ? argv[3] : "data/Dogs/Walk.json";
  const std::time_t end = std::time(nullptr) + std::time_t(60 * minutes);

  const Walk present = PresentWalk();
  std::vector<Walk> walks{present};
  while (int(walks.size()) < population) walks.push_back(ChildOf(walks[0], walks[0], random));
  for (int generation = 0; std::time(nullptr) < end; ++generation) {
    const float hopeless = generation == 0 ? -1 : 0.7f * walks[0].Mean();
    walks = Collect<Walk>(int(walks.size()), [&](int i) {
      Walk walk = walks[i];
      Judge(walk, generation * dogsEach, hopeless);
      return walk;
    });
    std::ranges::stable_sort(walks, std::greater(), &Walk::Score);
    std::printf("generation %2d: best %.3f on %d dogs; middle %.3f\n", generation, double(walks[0].Mean()),
                walks[0].dogs, double(walks[population / 2].Mean()));
    std::fflush(stdout);

    // The worse half has no children.
    const float middle = walks[population / 2].Score();
    std::vector<float> scores{0};  // the first one would only be a fallback
    for (int i = 0; i < population / 2; ++i) scores.push_back(std::max(walks[i].Score() - middle, 0.f));
    const auto Parent = [&] { return walks[GaitBreeding::GetWeightedRandomDog(scores, std::nullopt, random) - 1]; };
    std::vector<Walk> next(walks.begin(), walks.begin() + elite);
    while (int(next.size()) < population) next.push_back(ChildOf(Parent(), Parent(), random));
    walks = next;
  }
  walks.resize(elite - 1);
  walks.push_back(present);
  Write(Winner(walks), file);
}
