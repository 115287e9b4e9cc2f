#include "dog/registry/codes/DogCode.h"

#include <gtest/gtest.h>

#include "dog/genome/MasterDogGene.h"
#include "dog/registry/codes/GenomeText.h"
#include "engine/base/Log.h"
#include "engine/resources/Data.h"

struct DogCodeTest : testing::Test {
  DogCodeTest() {
    Log::isPrinted = false;
    Random random(7);
    MasterDogGene gene;
    gene.MapDogGene(nullptr, true, true, random);
    dog.dogGene = gene.GetSaveableDogGene();
    dog.dogName = "Sir Legs";
    SaveableDoggyBrain& brain = dog.brain.emplace();
    brain.dogAge = DogAge::YOUNG_ADULT;
    brain.dogAgeProgress = 123.5f;
    brain.endOfLifeModifier = -299.25f;
    brain.lifeExtension = 60;
    brain.personality = {.foodPersonality = FoodPersonalityType::FOOD_AVERSE,
                         .socialPersonality = SocialPersonalityType::SOCIAL,
                         .pettablePersonality = PettablePersonalityType::DISLIKES_PETTING,
                         .loudnessPersonality = LoudnessPersonalityType::QUIET};
  }
  ~DogCodeTest() { Log::isPrinted = true; }

  void ExpectSameDog(const std::optional<DogCode>& code) {
    ASSERT_TRUE(code);
    EXPECT_EQ(ToJson(code->gene), ToJson(dog.dogGene));
    EXPECT_EQ(code->age, dog.brain->dogAge);
    EXPECT_EQ(code->ageProgress, dog.brain->dogAgeProgress);
    EXPECT_EQ(code->endOfLifeModifier, dog.brain->endOfLifeModifier);
    EXPECT_EQ(code->lifeExtension, dog.brain->lifeExtension);
    EXPECT_EQ(ToJson(code->personality), ToJson(*dog.brain->personality));
  }
  std::string Genes() { return GeneticEncode(dog.dogGene.dogGene) + "^" + EncodeTraits(dog.dogGene.domRecGene); }

  SaveableDog dog;
};

TEST_F(DogCodeTest, TheSameDogComesBack) {
  for (const char* name : {"Sir Legs", "", "汪夫人", "Мадам Гав", "🐕^🐕", "^^^"}) {
    dog.dogName = name;
    const std::string code = DogCode::Write(dog).value();
    ExpectSameDog(DogCode::Read(code));
    EXPECT_NE(Unscramble(code).find("^" + dog.dogName), code.npos);
    ExpectSameDog(DogCode::Read(" \t" + code.substr(0, 100) + "\r\n" + code.substr(100) + "\n"));
  }
}

TEST_F(DogCodeTest, OldCodesAreRead) {
  dog.dogGene.geneVersion = GeneticVersion::ZERO;
  SaveableDogPersonality& personality = *dog.brain->personality;
  const std::string life = "^YOUNG_ADULT^123.5", modifiers = "^-299.25^60";
  ExpectSameDog(DogCode::Read(Scramble("^^" + Genes() + life + modifiers + "^0121112^Rex"), {}));

  dog.brain->endOfLifeModifier = dog.brain->lifeExtension = 0;
  ExpectSameDog(DogCode::Read(Scramble("^" + Genes() + life + "^0121112^Rex")));

  const SaveableDogPersonality fresh{.energyPersonality = EnergyPersonalityType::GOOF,
                                     .loudnessPersonality = LoudnessPersonalityType::LOUD};
  personality.loudnessPersonality = LoudnessPersonalityType::LOUD;
  ExpectSameDog(DogCode::Read(Scramble("^" + Genes() + life + "^012111^Rex"), fresh));
  personality = fresh;
  ExpectSameDog(DogCode::Read(Scramble(Genes() + life), fresh));
}

TEST_F(DogCodeTest, NonsenseIsRefused) {
  const std::string genes = Genes(), rest = "^0121112^Rex";
  const std::string codes[] = {
      "^^^3^" + genes + "^ADULT^1^1^1" + rest,       // a version to come
      "^^^2^" + genes + "^DODO^1^1^1" + rest,        //
      "^^^2^" + genes + "^NONE^1^1^1" + rest,        //
      "^^^2^" + genes + "^ADULT^nan^1^1" + rest,     //
      "^^^2^" + genes + "^ADULT^1^inf^1" + rest,     //
      "^^^2^" + genes + "^ADULT^1^1^1e30" + rest,    //
      "^^^2^" + genes + "^ADULT^-1^1^1" + rest,      //
      "^^^2^" + genes + "^ADULT^1,5^1^1" + rest,     //
      "^^^2^" + genes + "^ADULT^1^1^1^0121912^Rex",  //
      "^^^2^" + genes + "^ADULT^1^1^1^01^Rex",       //
      "^^^2^a" + genes + "^ADULT^1^1^1" + rest,      // one bit too many
      "^^^2^" + genes,                               //
      "^^^",                                         //
  };
  for (const std::string& code : codes) {
    Log::Clear();
    EXPECT_FALSE(DogCode::Read(Scramble(code))) << code;
    EXPECT_TRUE(Log::Has("Failed Dog Import Attempt: "));
    EXPECT_LT(Log::lines.front().text.size(), 100u);
  }
  EXPECT_FALSE(DogCode::Read(std::string(100000, '^')));
  Log::Clear();
  for (const char* text : {"", "hello", "\xff\xfe"}) EXPECT_FALSE(DogCode::Read(text));
  EXPECT_TRUE(Log::lines.empty()) << "what cannot be a code is refused in silence";

  dog.dogGene.geneVersion = GeneticVersion::ONE;
  EXPECT_EQ(DogCode::Write(dog), std::nullopt);
}

TEST(Scrambling, IsUndoneForEveryText) {
  Random random;
  for (const char* text : {"", "a", "ab", "汪", "汪b", "^^^2^a^b"}) EXPECT_EQ(Unscramble(Scramble(text)), text);
  for (int i = 0; i < 2000; ++i) {
    std::string text;
    for (int length = random.Whole(0, 40); length > 0; --length) {
      constexpr const char* characters[] = {"a", "^", "0", "é", "汪", "🐕"};
      text += characters[random.Whole(0, 6)];
    }
    EXPECT_EQ(Unscramble(Scramble(text)), text);
  }
}
