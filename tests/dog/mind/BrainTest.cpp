#include "dog/mind/Minds.h"
#include "dog/mind/brain/DogFeatController.h"
#include "dog/registry/memorials/DogCore.h"
#include "persistence/clock/PauseController.h"

namespace {

struct Brains : Minds {
  Brains() { ai->SetEnabled(false); }
};

TEST_F(Brains, APauseStopsAgeAndWantsButNeitherCalmingDownNorStarving) {
  for (const Need need : realNeeds) brain->SetNeed(need, 0.8f);
  Wait(10);
  EXPECT_NEAR(brain->GetCurrentHunger(), 0.782f, 0.001f);
  EXPECT_NEAR(brain->GetCurrentEnergy(), 0.783f, 0.001f);
  EXPECT_NEAR(brain->GetCurrentBoredom(), 0.785f, 0.001f);

  Global<PauseController>()->RequestPause(LockReason::PAUSE_MENU);
  brain->SetNeed(Need::Hunger, 0);
  const SaveableDoggyBrain before = brain->Save();
  Wait(10);
  const SaveableDoggyBrain after = brain->Save();
  EXPECT_EQ(after.energy, before.energy);
  EXPECT_EQ(after.dogAgeProgress, before.dogAgeProgress);
  EXPECT_NEAR(after.anger - before.anger, 0.005f, 0.0005f);
  EXPECT_NEAR(after.currentMaxHungerTime, 10, 0.1f);
}

TEST_F(Brains, LockedNeedsIgnoreTimeAndFrozenOnesEvents) {
  brain->SetNeed(Need::Energy, 0.8f);
  brain->LockNeeds();
  Wait(1);
  brain->UpdateEnergy(-0.1f);
  EXPECT_FLOAT_EQ(brain->GetCurrentEnergy(), 0.7f);
  brain->UnlockNeeds();
  brain->SetNeedsFrozen(true);
  brain->UpdateEnergy(0.3f);
  Wait(1);
  EXPECT_NEAR(brain->GetCurrentEnergy(), 0.6983f, 0.0001f);
}

TEST_F(Brains, ACoreMakesADogAncientAndALongerLifeSpanNeverMakesItYounger) {
  brain->LoadDogAgeFromSavedDog(DogAge::ADULT, 1800, -300);
  Frame();
  ASSERT_TRUE(brain->DoesDogRequireDeath());
  brain->AddLifeExtension(12000);
  Frame();
  EXPECT_FALSE(brain->DoesDogRequireDeath());
  EXPECT_EQ(dogs->GetSaveableDogFromDog(dog)->brain->dogAge, DogAge::ANCIENT);

  brain->DebugSetDogAgeProgress(1800 + 5400);
  EXPECT_NEAR(brain->GetAncientPercentage(), 0.5f, 0.001f);
  GameSettings::customAverageAdultDogLifespan = true;
  GameSettings::averageAdultDogLifespanInMinutes = 600;
  EXPECT_EQ(brain->GetAncientPercentage(), 0);
}

TEST_F(Brains, ALongerLifeSpanSparesADogThatIsAboutToDieAndLetsItBeAnnouncedAgain) {
  SaveableDoggyBrain old = brain->Save();
  old.dogAgeProgress = 1800;
  old.endOfLifeModifier = -300;
  old.hasShownNearDeathPopup = true;
  brain->Load(old);
  Frame();
  ASSERT_TRUE(brain->DoesDogRequireDeath());
  GameSettings::SetAverageAdultDogLifespanInMinutes(60);
  Frame();
  EXPECT_FALSE(brain->DoesDogRequireDeath());
  EXPECT_FALSE(brain->Save().hasShownNearDeathPopup);
}

TEST_F(Brains, AStarvedDogBurstsIntoFoodAndLeavesItsCore) {
  ai->SetEnabled(true);
  SaveableDoggyBrain starving = brain->Save();
  starving.hunger = 0;
  starving.currentMaxHungerTime = 479;
  brain->Load(starving);
  const uint64_t id = dogs->GetIDFromDog(dog);
  ASSERT_TRUE(Until([&] { return brain->DoesDogRequireDeath(); }, 2));
  brain->Die(DeathReason::HUNGER);  // by itself it waits until the player has been told
  Wait(1);
  EXPECT_FALSE(dogs->GetSaveableDogFromID(id));
  EXPECT_GE(registry->GetAllObjectsForTag(TagsEnum::FOOD).size(), 6);
  EXPECT_TRUE(world.Find("Dog Body")->Get<DogCore>());
  EXPECT_EQ(Errors(), "");
}

TEST_F(Brains, ARecordComesBackAsItWasButForNeedsThatAreNoNumbers) {
  SaveableDoggyBrain record = brain->Save();
  record.hunger = 0.25f;
  record.dogAge = DogAge::TEEN;
  record.lifeExtension = 150;
  record.personality->nicenessPersonality = NicenessPersonalityType::MEAN;
  record.dogOpinions = decltype(record.dogOpinions)(std::map<uint64_t, Opinion>{{7, Opinion::DISLIKE}});
  record.reinforcement = decltype(record.reinforcement)(std::map<std::string, float>{{"Sit", -4}});
  brain->Load(record);
  EXPECT_EQ(ToJson(brain->Save()), ToJson(record));
  record.energy = NAN;
  brain->Load(record);
  EXPECT_EQ(brain->GetCurrentEnergy(), 1);
}

TEST_F(Brains, TenPraisesAtLeastDoubleAWeightButHastyOnesCountOnce) {
  const float before = WeightOf("Sit");
  for (int i = 0; i < 10; ++i) {
    ASSERT_TRUE(Force("Sit"));
    brain->OnDogPraised();
    brain->OnDogPraised();
    EXPECT_NEAR(brain->GetReinforcementMultiplierForBehavior(*Behavior("Sit")), 0.095f * float(i + 1), 1e-4f);
    Wait(5.1f);
  }
  EXPECT_GT(WeightOf("Sit"), 2 * before);
}

TEST_F(Brains, ADogLearnsAboutWhatItsDeedWasDoneTo) {
  const auto Learned = [&](const std::string& key) {
    return brain->GetReinforcementMultiplierForProperty(key, FeelingTowardsTarget::NONE);
  };
  const Ref<Object> other = Adopt({-3, 0, 0});
  other->Get<DogAI>()->SetEnabled(false);
  ASSERT_TRUE(Force("Growl", other));
  ASSERT_TRUE(Until([&] { return Behavior("Growl")->IsRunningMainBehavior(); }, 10));
  brain->OnDogPraised();
  EXPECT_GT(Learned("Growl"), 0);
  EXPECT_LT(Learned("DOG"), 0) << "praised for being nasty to it";
  EXPECT_LT(Learned(std::to_string(dogs->GetIDFromDog(other))), 0);
}

TEST(Personalities, TraitsAreAsRareAsTheyShouldBe) {
  Random random(5);
  int goofs = 0, mean = 0, quiet = 0;
  for (int i = 0; i < 20000; ++i) {
    const DogPersonality dog = DogPersonality::GenerateNewPersonality(random);
    goofs += dog.Is(EnergyPersonalityType::GOOF);
    mean += dog.Is(NicenessPersonalityType::MEAN);
    quiet += dog.Is(LoudnessPersonalityType::QUIET);
  }
  EXPECT_NEAR(goofs, 2000, 150);
  EXPECT_NEAR(mean, 1000, 120);
  EXPECT_NEAR(quiet, 2000, 150);
}

TEST(Feats, TheBestOfAKindIsListedAndTiesGoToTheFirst) {
  Random random;
  DogFeatController::OnWorkStart();
  DogFeatController::ReportSleepFeatProgress(1, 59);
  EXPECT_TRUE(DogFeatController::GetRandomGoodFeats(random).empty());
  DogFeatController::ReportSleepFeatProgress(2, 150);
  DogFeatController::ReportSleepFeatProgress(1, 91);
  const std::vector<FeatStruct> feats = DogFeatController::GetRandomGoodFeats(random);
  ASSERT_EQ(feats.size(), 1);
  EXPECT_EQ(feats[0].featText, "Slept 2 hours");
  EXPECT_EQ(feats[0].featOwnerUID, 1);
}

}  // namespace
