/*
 * Runs AdvanceDogGenes on a dog record and checks the mutations it returns, the genome it leaves
 * in the record and the calls it makes on the way. A small FloraMutator tells it which effects the
 * flora have and logs the unlocks and strengths it receives, so the tests can compare these logs
 * afterwards. The gene object and the record must end up with the same genome.
 */
#include "dog/genome/AgeUp.h"

#include <gmock/gmock.h>

using enum GutFloraMutationEffect;
using testing::ElementsAre;

/// Two species: one surely makes legs long, the other can also turn a dog brown, but never does.
struct Garden : FloraMutator {
  std::vector<std::string> unlocked;
  std::vector<float> strengths;

  std::vector<GutFloraMutationEffectInfo> GetMutationEffects(const std::string& flora) override {
    if (flora == "leggy") return {{LONG_LEGS, Rarity::COMMON}};
    return {{BROWN_BODY, Rarity::ULTRA_RARE}, {LONG_LEGS, Rarity::COMMON}};
  }
  void ReportEffectUnlock(const std::string& flora, GutFloraMutationEffect effect) override {
    unlocked.push_back(flora + " " + NameOf(effect));
  }
  void MutateGeneFromEffect(MasterDogGene& gene, DogAge newAge, float strength, FloraMutationInfo& info) override {
    // The new age comes from the record's brain, so the test has to set dogAge to TEEN before the
    // call.
    EXPECT_EQ(newAge, DogAge::TEEN);
    strengths.push_back(strength);
    info.changedProperties.push_back(GeneticProperty::WingSizePlus);
    gene.UpdateGeneString(GeneticProperty::WingSizePlus, "11111111");
  }
};

TEST(AgeUp, FloraChangeTheGenomeTogether) {
  Random random(3);
  MasterDogGene gene;
  gene.MapDogGene(nullptr, false, false, random);
  SaveableDog dog;
  dog.dogGene = gene.GetSaveableDogGene();
  dog.brain.emplace().dogAge = DogAge::TEEN;
  dog.gut.emplace().gutFlora = {{.path = "leggy"}, {.path = "muddy", .boosted = true}, {.path = "leggy"}};

  Garden garden;
  const auto mutations = AdvanceDogGenes(dog, gene, garden, random);
  ASSERT_EQ(mutations.size(), 2u);
  EXPECT_EQ(mutations[0].effect, LONG_LEGS);
  // The boosted flora counts twice: 1 + 2 + 1 = 4.
  EXPECT_EQ(mutations[0].totalFloraCount, 4);
  EXPECT_THAT(mutations[0].uniqueFlora, ElementsAre("leggy", "muddy"));
  EXPECT_THAT(mutations[0].changedProperties, ElementsAre(GeneticProperty::WingSizePlus));
  EXPECT_EQ(mutations[1].effect, BROWN_BODY);
  // An effect that did not strike is still returned, only without changed properties.
  EXPECT_TRUE(mutations[1].changedProperties.empty());

  EXPECT_THAT(garden.unlocked, ElementsAre("leggy LONG_LEGS", "muddy LONG_LEGS", "leggy LONG_LEGS"));
  // There is one entry, since flora that share an effect act in one stroke, of strength 0.15 +
  // 0.267 * 0.85, about 0.377. The f matters: 4 / 15 in integers would be 0.
  EXPECT_THAT(garden.strengths, ElementsAre(testing::FloatEq(0.15f + 4 / 15.f * 0.85f)));
  EXPECT_EQ(dog.dogGene.dogGene, gene.GetFullGene());
}

TEST(AgeUp, ChanceAloneChangesADogWithoutFlora) {
  Random random;
  Garden garden;
  MasterDogGene gene;
  gene.MapDogGene(nullptr, false, false, random);
  SaveableDog dog;
  dog.brain.emplace();
  dog.gut.emplace();
  const std::string before = gene.GetFullGene();
  EXPECT_TRUE(AdvanceDogGenes(dog, gene, garden, random).empty());
  EXPECT_NE(dog.dogGene.dogGene, before);
}
