/*
 * Prints genomes as rows of a table, without making any dogs in a world. One gene object is filled
 * again and again, first at random, then from the pups of a base dog, and each time PrintDog reads
 * sizes, colours and parts out of it. A single random generator runs through everything, so a draw
 * that is added or left out changes all that comes after it.
 */
#include <cstdio>

#include "dog/genome/Breeding.h"
#include "dog/genome/GeneReader.h"
#include "dog/genome/looks/PartTypes.h"

// Tells what dogs would look like, to judge the lists of genes and traits by reading: twenty random ones, and a litter
// of two base dogs. Sizes are gains on the template in percent. A number as argument gives other dogs.

using enum GeneticProperty;

// Names a colour by its hue in twelve steps. The brown {0.6, 0.5, 0.4} has a spread of 0.2 and a
// hue of 0.1 / 0.2 = 0.5, which leads to entry 1, orange.
static std::string ColorName(Color c) {
  const float most = std::max({c.r, c.g, c.b}), least = std::min({c.r, c.g, c.b}), spread = most - least;
  const std::string light = most < 0.35f ? "dark " : least > 0.6f ? "pale " : "";
  // Greys have to leave here, since the hue is divided by the spread, which can be 0.
  if (spread < 0.15f) return light + (most > 0.85f ? "white" : most < 0.2f ? "black" : "grey");
  // Adding 6 keeps reds that lean to blue from getting a negative hue.
  const float hue = most == c.r   ? std::fmod((c.g - c.b) / spread + 6, 6.f)
                    : most == c.g ? (c.b - c.r) / spread + 2
                                  : (c.r - c.g) / spread + 4;
  constexpr const char* names[] = {"red",  "orange", "yellow", "lime",   "green", "mint",
                                   "cyan", "sky",    "blue",   "purple", "pink",  "rose"};
  // Rounds to the nearest name. A hue of 5.9 gives 12, which wraps round to red.
  return light + names[int(hue * 2 + 0.5f) % 12];
}

static void PrintDog(MasterDogGene& gene) {
  GeneReader reader(gene);
  // A trait has two genes that pull against each other, and the minus one must directly follow the
  // plus one in the enumeration. With 0.5 from plus and 0.25 from minus, the gain is 0.25, printed
  // as 25.
  const auto Gain = [&](GeneticProperty plus, float more, float less) {
    const auto Half = [&](GeneticProperty half, float most, bool isMinus) {
      return gene.GetGene(half)->geneType == GeneType::SUPER
                 ? reader.GetDynamicSeparatedFloatFromGene(half, 0, most, isMinus)
                 : reader.GetFloatFromGene(half, 0, most);
    };
    return Half(plus, more, false) - Half(GeneticProperty(int(plus) + 1), less, true);
  };
  const auto Percent = [&](GeneticProperty plus, float more, float less) { return int(100 * Gain(plus, more, less)); };
  const auto Channels = [&](GeneticProperty red, Color base) {
    // Plus and minus genes alternate, so green lies 2 and blue 4 after red. The limits 1 - from
    // and from keep the channel between 0 and 1.
    const auto Channel = [&](int i, float from) {
      return from + Gain(GeneticProperty(int(red) + 2 * i), 1 - from, from);
    };
    return ColorName({Channel(0, base.r), Channel(1, base.g), Channel(2, base.b)});
  };
  // Dividing before the cut to an integer makes two pairs out of about 1.95 or more, and one pair
  // out of less.
  const auto Pairs = [&](GeneticProperty key) {
    return int(reader.GetDynamicSeparatedFloatFromGene(key, 1, 2, false) / 0.975f);
  };
  using enum GeneticDomRecProperty;
  int legs = 2 * (Pairs(LegPairsFront) + Pairs(LegPairsBack));
  for (const auto leg :
       {MISSING_FRONT_LEFT_LEG, MISSING_FRONT_RIGHT_LEG, MISSING_BACK_LEFT_LEG, MISSING_BACK_RIGHT_LEG})
    legs -= gene.GetDomRecPropertyStatus(leg);

  // The order has to match the titles in main. Note that Z stands under "high" and Y under "wide".
  std::printf(
      "%4d %4d %4d %4d %4d %4d %4d %4d | %-12s %-12s %-12s | %-9s %-12s | %-9s %-12s %-8s %-8s %4d %5d | %d %d\n",
      Percent(BodyScaleGlobalPlus, 0.5f, 0.5f), Percent(BodyScaleXPlus, 0.75f, 0.75f), Percent(BodyScaleZPlus, 1, 0.5f),
      Percent(BodyScaleYPlus, 1, 0.5f), Percent(LegScaleYFrontTopPlus, 0.75f, 0.15f),
      Percent(LegScaleXZFrontPlus, 1, 0.55f), Percent(HeadSizePlus, 0.2f, 0.4f), Percent(SnoutModBPlus, 0.5f, 0.25f),
      Channels(BodyColorRPlus, {0.6f, 0.5f, 0.4f}).c_str(), Channels(LegColorRPlus, {0.65f, 0.55f, 0.45f}).c_str(),
      Channels(NoseEarColorRPlus, {0.3f, 0.25f, 0.25f}).c_str(), NameOf(ChoosePatternType(gene)).c_str(),
      Channels(PatternColorRPlus, {0.6f, 0.5f, 0.4f}).c_str(), NameOf(ChooseEarType(gene)).c_str(),
      NameOf(ChooseTailType(gene)).substr(0, 12).c_str(), NameOf(ChooseNoseType(gene)).substr(0, 8).c_str(),
      ChooseHornType(gene) == HornType::NO_HORNS ? "-" : NameOf(ChooseHornType(gene)).c_str(), ChooseFaceSet(gene),
      ChooseMouth(gene), legs, reader.GetDynamicSeparatedIntFromGene(HeadNumber, 1, 1));
}

int main(int count, char** arguments) {
  // Without an argument the seed is 1; a text that is no number gives 0.
  Random random(count > 1 ? std::strtoull(arguments[1], nullptr, 10) : 1);
  const char* titles =
      "size long high wide legs thick head snout | coat, legs, nose and ears | pattern | ears, tail, nose, horns, "
      "eyes, "
      "mouth | legs, heads\n";

  MasterDogGene dog;
  std::printf("Random dogs\n%s", titles);
  for (int i = 0; i < 20; ++i) {
    dog.MapDogGene(nullptr, false, true, random);
    PrintDog(dog);
  }

  std::printf("\nA base dog, and a litter of two\n%s", titles);
  dog.MapDogGene(nullptr, false, false, random);
  PrintDog(dog);
  // Has to be kept apart, because each pup overwrites the dog. It serves as both parents.
  const SaveableDogGene parent = dog.GetSaveableDogGene();
  for (int i = 0; i < 10; ++i) {
    // Begins as a copy, so that whatever is not bred below stays as in the parent.
    SaveableDogGene pup = parent;
    pup.dogGene = MutateGenome(Breed(parent.dogGene, parent.dogGene, random), true, true, random);
    pup.domRecGene = BreedDomRecGenes(parent.domRecGene, parent.domRecGene, 1, random);
    dog.MapDogGene(&pup, false, false, random);
    PrintDog(dog);
  }
}
