/*
 * Applies the effects of gut flora to a base dog's genome and looks at the genes, the grown
 * colours and the legs. Each test has one trial dog, and Apply returns the properties that an
 * effect has changed. Effects pile up on that genome until a test maps a new one onto it.
 */
#include "gut_garden/flora/GutFloraMutations.h"

#include <gmock/gmock.h>

#include "SmallHome.h"
#include "dog/body/developer/DogTrials.h"
#include "dog/genome/GeneCodec.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/developer/DietSample.h"
#include "engine/resources/Languages.h"

namespace {

using enum GeneticProperty;
using enum GutFloraMutationEffect;

struct Flora : testing::Test {
  Flora() {
    Resources::roots = shippedData;  // the homes of other tests have a few English texts only
    Languages::SetCurrent("german");
  }
  // The language is global and would otherwise stay German for later tests.
  ~Flora() override { Languages::SetCurrent("english"); }

  DogTrial trial{GrownDog{Pedigree::BaseDog()}};
  MasterDogGene& gene = *trial.dog->Get<MasterDogGene>();

  std::vector<GeneticProperty> Apply(GutFloraMutationEffect effect, DogAge age = DogAge::TEEN) {
    FloraMutationInfo info;
    GutFloraMutations::MutateGeneFromEffect(gene, effect, age, 1, info);
    return info.changedProperties;
  }
  float Share(GeneticProperty property) { return GetFloatFromGeneSequence(gene.GetGeneString(property), 0, 1); }
};

TEST_F(Flora, EveryEffectHasANameAndChangesTheGenomeSoundly) {
  EXPECT_THAT(Apply(DEFAULT_COLORS), testing::IsEmpty()) << "the base dog has them already";
  // Each effect acts on the genome that the ones before it have left, and must still find
  // something to change.
  for (int number = 0; number <= int(TINY_HORNS); ++number) {
    const auto effect = GutFloraMutationEffect(number);
    SCOPED_TRACE(NameOf(effect));
    const std::string before = gene.GetFullGene();
    EXPECT_FALSE(Apply(effect).empty());
    EXPECT_NE(gene.GetFullGene(), before);
    EXPECT_TRUE(GenomeLayout::OfDogs().HasGenome(gene.GetFullGene()));
    EXPECT_NE(GutFloraMutations::GetReadableNameForMutationEffect(effect), "");
  }
}

TEST_F(Flora, TheMinusHalfIsUsedUpBeforeThePlusHalfGrows) {
  gene.UpdateGeneString(WingSizeMinus, GetGeneSequenceFromValues(0.21f, 0, 1, 8));
  // Both halves are reported, though plus stays at 0 here. One step of 0.066 to 0.198 leaves 0.012
  // to 0.144 of the 0.21.
  EXPECT_THAT(Apply(BIG_WINGS), testing::ElementsAre(WingSizePlus, WingSizeMinus));
  EXPECT_LT(Share(WingSizeMinus), 0.15f);
  EXPECT_EQ(Share(WingSizePlus), 0) << "a step is 0.066 to 0.198";
  // Twenty steps cover at least 20 * 0.066 = 1.32, more than the rest of minus and the whole of
  // plus, 1.144 at most.
  for (int i = 0; i < 20; ++i) Apply(BIG_WINGS);
  EXPECT_EQ(Share(WingSizeMinus), 0);
  EXPECT_EQ(Share(WingSizePlus), 1);
  EXPECT_THAT(Apply(BIG_WINGS), testing::IsEmpty());
}

TEST_F(Flora, ColoursEndAtTheirTargets) {
  for (int i = 0; i < 20; ++i)
    for (const auto effect : {BROWN_BODY, BLUE_LEGS, YELLOW_PATTERN}) Apply(effect);
  // The colours are read from a new dog grown from the changed genome.
  const DogTrial after(GrownDog{gene.GetSaveableDogGene()});
  const ColorScheme colors = after.dog->Get<DogLooks>()->geneColors;
  const std::pair<Color, Vector3> cases[] = {
      {colors.coat, {0.8f, 0.5f, 0.22f}}, {colors.limb, {0, 0, 1}}, {colors.pattern, {1, 1, 0}}};
  for (const auto& [color, target] : cases) EXPECT_LT((Vector3{color.r, color.g, color.b} - target).Length(), 0.01f);
}

/// Chance picks the bits, so some dogs stay as they are.
TEST_F(Flora, MostDogsGetMoreLegsInALifeUnderThatEffect) {
  int withMore = 0;
  for (int life = 0; life < 20; ++life) {
    const SaveableDogGene young = Pedigree::BaseDog();
    // Each life starts from the base genome, so legs do not add up over the 20.
    gene.MapDogGene(&young, false, false, trial.world.random);
    withMore += DogTrial(GrownDog{DietSample::Raise(gene, LEG_COUNT)}).hub->GetLegCount() > 4;
  }
  EXPECT_GE(withMore, 10);
}

}  // namespace
