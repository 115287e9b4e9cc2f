// Breeds the walk of all dogs, on all processors, and writes it to the data file that ships.
//
//   tool_BreedWalk [minutes] [seed] [file]
//
// Whoever has changed a dog's sizes, weights, joints or physics runs it again; ten minutes are enough. It goes on from
// the walk in the file (data/Dogs/Walk.json). Each candidate walks dogs of all sizes and headings; what it scored on
// one generation's dogs counts on in the next, so that luck does not win. bench_Walks tells how good the result is: it
// uses other dogs.
#include <cmath>
#include <cstdio>
#include <ctime>
#include <fstream>

#include "dog/body/developer/WalkTrials.h"
#include "dog/genome/gait/DogGeneManager.h"
#include "dog/genome/gait/WalkGenome.h"
#include "dog/genome/gait/developer/GaitBreeding.h"

static constexpr int population = 40, elite = 8, bodiesEach = 24;

/// Plain memory, since other processes fill in the scores.
struct Walk {
  char genome[walkGenomeSize + 1];
  Vector3 factors;  // of the left side; the right side mirrors x and y
  float starts[4];  // left rear, left front, right rear, right front; seconds
  float total;      // score of all dogs that it has walked
  int dogs, good;

  float Mean() const { return dogs > 0 ? total / float(dogs) : -1; }
  float Score() const { return Mean() - 0.5f / std::sqrt(float(std::max(dogs, 1))); }  // few dogs prove little

  void GiveTo(DogTrial& trial) const {
    LegController& hub = *trial.hub;
    hub.leftLegWalkModifier = factors;
    hub.rightLegWalkModifier = factors * Vector3{-1, -1, 1};
    hub.leftWalkStartOffset = starts[0], hub.leftWalkEndOffset = starts[1];
    hub.rightWalkStartOffset = starts[2], hub.rightWalkEndOffset = starts[3];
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

/// Dogs of all sizes in turn; one in eight has a leg too few or a pair too many.
static BodyBuild BreedingBuild(int number) {
  static constexpr float edges[] = {0.3f, 0.5f, 0.83f, 1.17f, 1.5f};
  BodyBuild build = RandomBuild(number, edges[number % 4], edges[number % 4 + 1]);
  if (number % 16 == 5) build.front.pairs = 2;
  if (number % 32 == 11) build.front.hasLeft = false;
  if (number % 32 == 30) build.back.hasRight = false;
  return build;
}

/// 2.4 for a dog that walks 7 metres times its scale in 10 seconds and never falls.
static float ScoreOf(const WalkResult& result, float scale) {
  const float way = std::clamp(result.distance / (5 * scale), -0.2f, 1.4f);
  return way * result.upright * result.upright - 0.2f * float(std::min(result.falls, 3)) +
         (result.IsGood(scale) ? 1.f : 0) - 0.05f * std::min(result.wobble, 6.f) -
         0.003f * std::min(result.offHeading, 60.f);
}

static void Judge(Walk& walk, int firstBody, float hopeless) {
  for (int i = 0; i < bodiesEach; ++i) {
    if (walk.dogs >= 4 && walk.Mean() < hopeless) return;
    const int number = firstBody + i;
    const BodyBuild build = BreedingBuild(number);
    const float turn = float(number % 3 - 1) * 35;
    DogTrial trial(build, number, std::fmod(float(number) * 137.5f, 360.f));
    walk.GiveTo(trial);
    const WalkResult result = TryWalking(trial, turn, 10);
    walk.total += ScoreOf(result, build.scale);
    walk.good += result.IsGood(build.scale);
    ++walk.dogs;
  }
}

static Walk ChildOf(const Walk& mother, const Walk& father, Random& random) {
  Walk child = mother;
  child.total = 0;
  child.dogs = child.good = 0;
  static constexpr GaitBreeding breeding{.mutationRate = 0.012f};
  breeding.Child(mother.genome, father.genome, random).copy(child.genome, walkGenomeSize);
  for (float* factor : {&child.factors.x, &child.factors.y, &child.factors.z})
    if (random.Chance(0.2f)) *factor = std::clamp(*factor * random.Between(0.75f, 1.3f), 0.1f, 4.f);
  if (random.Chance(0.1f)) std::ranges::copy(father.starts, child.starts);
  const auto Shift = [&](int leg, float by) { child.starts[leg] = std::fmod(child.starts[leg] + by + 1, 1.f); };
  if (random.Chance(0.2f)) {  // the front legs against the rear ones, the same on both sides
    const float shift = random.Between(-0.06f, 0.06f);
    Shift(1, shift), Shift(3, shift);
  }
  return child;
}

static void Write(const Walk& walk, const std::string& file) {
  const auto [x, y, z] = walk.factors;
  char text[2000];
  std::snprintf(
      text, sizeof text,
      R"(// How all dogs walk, bred by tool_BreedWalk: torque curves as bits, factors of their torques for either side, and when
// in the one-second cycle the rear (start) and the front legs (end) of each side begin.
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

  std::vector<Walk> walks{PresentWalk()};
  while (int(walks.size()) < population) walks.push_back(ChildOf(walks[0], walks[0], random));
  for (int generation = 0; std::time(nullptr) < end; ++generation) {
    const float hopeless = generation == 0 ? -1 : 0.6f * walks[0].Mean();
    walks = Collect<Walk>(int(walks.size()), [&](int i) {
      Walk walk = walks[i];
      Judge(walk, generation * bodiesEach, hopeless);
      return walk;
    });
    std::ranges::stable_sort(walks, std::greater(), &Walk::Score);
    std::printf("generation %2d: best %.3f, good on %d of %d dogs; middle %.3f\n", generation, double(walks[0].Mean()),
                walks[0].good, walks[0].dogs, double(walks[population / 2].Mean()));
    std::fflush(stdout);
    Write(walks[0], file);

    // The worse half has no children.
    const float middle = walks[population / 2].Score();
    std::vector<float> scores{0};  // the first one would only be a fallback
    for (int i = 0; i < population / 2; ++i) scores.push_back(std::max(walks[i].Score() - middle, 0.f));
    const auto Parent = [&] { return walks[GaitBreeding::GetWeightedRandomDog(scores, std::nullopt, random) - 1]; };
    std::vector<Walk> next(walks.begin(), walks.begin() + elite);
    while (int(next.size()) < population) next.push_back(ChildOf(Parent(), Parent(), random));
    walks = next;
  }
}
