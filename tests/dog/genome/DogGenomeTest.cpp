/*
 * Tests the real gene and trait lists as a whole, mostly by statistics over many dogs. First it
 * checks that the layout covers the properties with the right kinds of genes, then which looks the
 * base dog, random dogs and the pups of pedigrees get from their traits. The last test sends one
 * line of descent through packing, breeding, mutation and growth again and again, and checks after
 * each round that its genome is still valid and readable. MapDogGene fills the same dog object
 * anew before each look at it.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <map>
#include <set>

#include "dog/genome/Breeding.h"
#include "dog/genome/GeneReader.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/genome/looks/PartTypes.h"
#include "dog/registry/codes/GenomeText.h"
#include "engine/resources/Languages.h"

// The lists of genes and traits that ship, and the dogs that come of them.

TEST(Genes, CoverEveryPropertyOnceInTheKindThatItsReaderNeeds) {
  const GenomeLayout& layout = GenomeLayout::OfDogs();
  // Written out by hand, so that a gene whose type changes in the layout by mistake fails here.
  const std::set<std::string> growing{"BodyScaleX",        "BodyScaleY",        "BodyScaleZ",       "BodyScaleYZ",
                                      "BodyScaleGlobal",   "TailScale",         "LegScaleXZFront",  "LegScaleXZBack",
                                      "LegScaleYFrontTop", "LegScaleYFrontBot", "LegScaleYBackTop", "LegScaleYBackBot",
                                      "TailNum",           "HeadNumber",        "LegPairsFront",    "LegPairsBack"};
  std::set<GeneticProperty> properties;
  for (const auto* parts : {&layout.FixedParts(), &layout.GrowingParts()})
    for (const GenomeLayout::Part& part : *parts) {
      // The insertion fails for a property already seen. Without doubles, a set as large as
      // geneticPropertyCount has them all.
      EXPECT_TRUE(properties.insert(part.property).second) << NameOf(part.property) << " comes twice";
      EXPECT_EQ(part.gene->geneType == GeneType::SUPER, growing.contains(part.gene->key)) << part.gene->key;
      EXPECT_EQ(part.gene->geneType == GeneType::LOOPED, part.gene->key == "PatternInfo");
      // GeneCodec takes a value from 20 bits at most, so further bits would have no effect.
      EXPECT_TRUE(part.gene->length > 0 && part.gene->length <= 20);
    }
  EXPECT_EQ(properties.size(), size_t(geneticPropertyCount));
  // The 16 growing genes fill more than 16 parts, because a gene with a plus and a minus side
  // takes two: 12 * 2 + 4 = 28.
  EXPECT_EQ(layout.GrowingParts().size(), 28u);

  for (const Gene& gene : layout.dogGenes) {
    EXPECT_TRUE(Languages::Text(gene.localizedName)) << gene.localizedName;
    EXPECT_EQ(gene.customCurve.At(0), 0);
    EXPECT_EQ(gene.customCurve.At(1), 1);
    for (float age = 0; age < 1; age += 0.05f)
      EXPECT_GT(gene.customCurve.At(age + 0.05f), gene.customCurve.At(age)) << gene.key << " should only rise";
  }
}

TEST(Traits, GiveABaseDogThatStandsOnTheGround) {
  Random random;
  MasterDogGene dog;
  dog.MapDogGene(nullptr, false, false, random);
  using enum GeneticDomRecProperty;
  for (const auto leg :
       {MISSING_FRONT_LEFT_LEG, MISSING_FRONT_RIGHT_LEG, MISSING_BACK_LEFT_LEG, MISSING_BACK_RIGHT_LEG})
    EXPECT_FALSE(dog.GetDomRecPropertyStatus(leg));
  EXPECT_EQ(ChooseWingType(dog), WingType::NO_WINGS);
  EXPECT_EQ(ChooseHornType(dog), HornType::NO_HORNS);
  EXPECT_EQ(ChooseTailType(dog), TailType::CURL);
  EXPECT_EQ(ChooseFaceSet(dog), 0);
  EXPECT_EQ(ChooseMouth(dog), 1);
  EXPECT_FALSE(dog.ShouldDogUseOldHead());
}

TEST(Traits, MakeEveryKindOfDogNowAndThen) {
  Random random;
  MasterDogGene dog;
  std::map<std::string, std::map<int, int>> seen;
  constexpr int dogs = 20000;
  for (int i = 0; i < dogs; ++i) {
    // Without a record, a true third argument gives a random dog; with false the same call gives
    // the base dog.
    dog.MapDogGene(nullptr, false, true, random);
    ++seen["tail"][int(ChooseTailType(dog))];
    ++seen["nose"][int(ChooseNoseType(dog))];
    ++seen["ears"][int(ChooseEarType(dog))];
    ++seen["eyes"][ChooseFaceSet(dog)];
    ++seen["mouth"][ChooseMouth(dog)];
    ++seen["pattern"][int(ChoosePatternType(dog))];
    ++seen["horns"][int(ChooseHornType(dog))];
    ++seen["wings"][int(ChooseWingType(dog))];
    using enum GeneticDomRecProperty;
    const auto Has = [&](auto... traits) { return (dog.GetDomRecPropertyStatus(traits) && ...); };
    // Adding even a false creates the entry, so the number of kinds is 1 in any case and only the
    // limits on the count test this row.
    seen["legless"][0] +=
        Has(MISSING_FRONT_LEFT_LEG, MISSING_FRONT_RIGHT_LEG, MISSING_BACK_LEFT_LEG, MISSING_BACK_RIGHT_LEG);
    // The three traits become the bits 1, 2 and 4 of one number, so a low and hoarse voice is 5.
    // Of the eight possible numbers, six are expected.
    seen["voice"][Has(VOICE_PITCH_LOW) + 2 * Has(VOICE_PITCH_HIGH) + 4 * Has(VOICE_HOARSE)] += 1;
    seen["one wing"][0] += Has(WING_ISSUES, MISSING_LEFT_WING) && !Has(MISSING_RIGHT_WING);
  }
  const struct {
    const char* part;
    size_t kinds;
    // Both limits are exclusive. For wings, 2 and 950 mean more than 40 and fewer than 19000 of
    // the 20000 dogs.
    int rarest, commonest;  // per thousand dogs
  } parts[] = {{"tail", 15, 20, 270},  {"nose", 9, 20, 330},     {"ears", 10, 20, 270},  {"eyes", 16, 15, 200},
               {"mouth", 14, 20, 150}, {"pattern", 4, 150, 400}, {"horns", 5, 20, 800},  {"wings", 6, 2, 950},
               {"voice", 6, 50, 400},  {"legless", 1, 2, 6},     {"one wing", 1, 10, 80}};
  for (const auto& [part, kinds, rarest, commonest] : parts) {
    // A kind that never comes makes the map too small, and an unexpected one makes it too large.
    EXPECT_EQ(seen[part].size(), kinds) << part;
    for (const auto& [kind, count] : seen[part]) {
      EXPECT_GT(count * 1000, rarest * dogs) << part << " " << kind;
      EXPECT_LT(count * 1000, commonest * dogs) << part << " " << kind;
    }
  }
}

TEST(Traits, MostFirstPupsHaveAPatternAndFewOfAnyGenerationLackALeg) {
  using enum GeneticDomRecProperty;
  Random random;
  MasterDogGene dog;
  const auto IsLame = [&] {
    return std::ranges::any_of(
        std::array{MISSING_FRONT_LEFT_LEG, MISSING_FRONT_RIGHT_LEG, MISSING_BACK_LEFT_LEG, MISSING_BACK_RIGHT_LEG},
        [&](GeneticDomRecProperty leg) { return dog.GetDomRecPropertyStatus(leg); });
  };
  constexpr int lines = 1000;
  int patterned = 0, lame = 0;
  for (int seed = 0; seed < lines; ++seed) {
    Pedigree line(seed);
    // The litter may be a temporary that lives only to the end of this statement, so the pointer
    // must not be kept for later.
    dog.MapDogGene(&line.NextLitter(2)[0], false, false, random);
    patterned += ChoosePatternType(dog) != PatternType::NONE;
    dog.MapDogGene(&line.LitterOf(10, 2)[0], false, false, random);
    lame += IsLame();
  }
  EXPECT_GT(patterned, lines * 0.65f);
  // The trait must stay possible but rare: from 1 to 49 lame dogs in 1000 lines pass.
  EXPECT_GT(lame, 0);
  EXPECT_LT(lame, lines * 0.05f);

  SaveableDogGene old = Pedigree::BaseDog();
  // Each replacement puts five letters in place of five, so the list keeps its length. With two
  // letters to a trait, counted from 0, index 20 starts trait 10 and index 30 starts trait 15.
  old.domRecGene.replace(0, 5, "Aaaaa").replace(20, 5, "aaAAa").replace(30, 5, "aaAaa");
  dog.MapDogGene(&old, false, false, random);
  EXPECT_TRUE(dog.ShouldDogUseOldHead() && !IsLame());
}

/// A life and its pups. GENOMES=1000000 in the environment makes it a long test.
TEST(Genomes, SurviveEverything) {
  const char* wanted = std::getenv("GENOMES");
  // A text that is not a number gives 0, and then the loop does not run at all.
  const int count = wanted ? std::atoi(wanted) : 3000;
  Random random(count);
  const GenomeLayout& layout = GenomeLayout::OfDogs();
  MasterDogGene dog;
  dog.MapDogGene(nullptr, false, true, random);
  SaveableDogGene last = dog.GetSaveableDogGene();
  size_t longest = 0;
  for (int i = 0; i < count; ++i) {
    dog.MapDogGene(nullptr, false, true, random);
    SaveableDogGene record = dog.GetSaveableDogGene();
    // Packing and unpacking must cancel out exactly, for the genome as well as for the traits.
    PackGenes(record);
    UnpackGenes(record);
    ASSERT_EQ(record.dogGene, dog.GetFullGene());
    ASSERT_EQ(record.domRecGene, dog.GetDomRecGene());

    // The result is stored back into last, so changes pile up over all rounds instead of starting
    // from a fresh dog.
    last.dogGene = MutateGenome(Breed(last.dogGene, record.dogGene, random), true, true, random);
    last.domRecGene = BreedDomRecGenes(last.domRecGene, record.domRecGene, random.Fraction(), random);
    // Twenty steps a round drive the growing parts towards their limits much faster than one
    // would.
    for (int grow = 0; grow < 20; ++grow) last.dogGene = SuperMutation(last.dogGene, random);
    ASSERT_TRUE(layout.HasGenome(last.dogGene)) << last.dogGene;
    ASSERT_TRUE(layout.HasTraits(last.domRecGene)) << last.domRecGene;
    longest = std::max(longest, last.dogGene.size());

    dog.MapDogGene(&last, false, false, random);
    GeneReader reader(dog);
    const float size = reader.GetDynamicSeparatedFloatFromGene(GeneticProperty::BodyScaleGlobalPlus, 0, 0.5f, false);
    // A bit beyond the initial length adds a tenth of the range, here 0.05. Growth from 6 to 20
    // bits adds 14 of them, so the largest size is 0.5 + 0.7 = 1.2.
    ASSERT_TRUE(size >= 0 && size <= 0.5f + 14 * 0.05f) << size;
  }
  // The sum is 10 leading bits, 920 bits of fixed parts, and 28 growing parts with a separator and
  // up to 20 bits each: 1518 characters.
  EXPECT_LE(longest, 10 + 920 + 28 * 21u);
}
