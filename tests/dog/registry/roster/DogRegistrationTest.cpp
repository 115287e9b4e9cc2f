#include "dog/genome/MasterDogGene.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/HomeForDogs.h"
#include "dog/registry/codes/DogCode.h"
#include "dog/registry/roster/DogCreation.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "gut_garden/flora/DogGutController.h"
#include "persistence/records/SaveFile.h"
#include "progression/goals/GoalsController.h"

using testing::ElementsAre;
using Registry = HomeForDogs;

TEST_F(Registry, TenDogsComeOneAfterAnotherAndTheEleventhIsRefused) {
  std::vector<uint64_t> arrivals;
  int refused = 0;
  for (int i = 0; i < 11; ++i)
    dogs->RequestNewDog({.pos = {float(i) * 3 - 15, 1, 0}, .callback = [&](Ref<Object> dog) {
                           if (dog) arrivals.push_back(world.clock.frameNumber);
                           else ++refused;
                         }});
  EXPECT_EQ(refused, 1);
  WaitForDogs();
  ASSERT_EQ(arrivals.size(), 10);
  for (size_t i = 1; i < 10; ++i) EXPECT_GE(arrivals[i] - arrivals[i - 1], 3);
  EXPECT_EQ(dogs->GetOrderedDogUIDs().size(), 10);
  EXPECT_EQ(GoalsController::GetCounterForCondition(GoalCondition::MAX_DOGS_IN_PEN), 1);

  const Ref<Object> shown = Invite({.pos = {0, 500, 0}, .isDisplayDog = true});
  ASSERT_TRUE(shown);
  EXPECT_TRUE(ObjectRegistration::IsIDTemporary(dogs->GetIDFromDog(shown)));
  EXPECT_EQ(dogs->GetSavedDogs().dogs.size(), 10);
}

TEST_F(Registry, ADogIsAPuppyUnlessItsAgeIsAskedForAndMayBeShapedByHand) {
  EXPECT_EQ(Invite()->Get<DoggyBrain>()->GetCurrentDogAge(), DogAge::PUPPY);
  const Ref<Object> shaped = Invite({.customDogAge = DogAge::ANCIENT, .manualBlueprint = Template("Dogs/ManualDog")});
  EXPECT_EQ(shaped->Get<DogLooks>()->dogScale, 0.6f);
  Frame();
  EXPECT_TRUE(shaped->Find("PartyHat"));
}

TEST_F(Registry, AnnouncedDogsCountButGhostsKeepNoDogOut) {
  dogs->maxDogs = 2;
  const Ref<Object> ghost = Invite({.pos = {5, 1, 0}, .isGhost = true});
  EXPECT_TRUE(ObjectRegistration::IsIDTemporary(dogs->GetIDFromDog(ghost)));
  dogs->AddRequestIntention();
  EXPECT_FALSE(Invite({.isGhost = true}));
  dogs->RemoveRequestIntention();
  EXPECT_TRUE(Invite());
  EXPECT_TRUE(ghost);
  EXPECT_TRUE(Invite());
  EXPECT_FALSE(Invite());
}

TEST_F(Registry, TheSelectionGoesRoundAndADestroyedDogIsStored) {
  const Ref<Object> first = AddDog(1001, {0, 1, 0}), second = AddDog(1002, {5, 1, 0});
  AddDog(1003, {60, 1, 0});
  EXPECT_EQ(dogs->GetSelectedDogID(), 1001);
  dogs->SelectPreviousDog();
  EXPECT_EQ(dogs->GetSelectedDogID(), 1003);
  dogs->SelectNextDog();
  EXPECT_EQ(dogs->GetSelectedDogID(), 1001);
  std::vector<Ref<Object>> near;
  dogs->GetNearbyDogList(first, near);
  EXPECT_THAT(near, ElementsAre(second));

  DogRegistration::SafeDestroy(second);
  Frame();
  first->Remove();
  Frame();
  EXPECT_EQ(dogs->GetSelectedDogID(), 1003);
  EXPECT_FALSE(dogs->GetSaveableDogFromID(1001)->inWorld);
  EXPECT_TRUE(dogs->GetSaveableDogFromID(1002)->inWorld);
  EXPECT_EQ(dogs->roster.OwnedDogIDs().front(), 1001);
}

TEST(SavedDogs, ComeBackAsTheyWereAndThoseOverTheCapAreStored) {
  struct Game : HomeForDogs {
    void TestBody() override {}
  };
  PlayerData data;
  SaveableDog before;
  {
    Game game;
    const Ref<Object> dog = game.Invite({.pos = {65, 0.1f, 3}, .randomGenome = true, .customDogAge = DogAge::TEEN});
    game.Invite();
    game.Invite();
    SaveableDoggyBrain mind = dog->Get<DoggyBrain>()->Save();
    mind.hunger = 0.7f;
    mind.personality = {.loudnessPersonality = LoudnessPersonalityType::QUIET};
    mind.reinforcement = SerializableDictionary<std::string, float>(std::map<std::string, float>{{"Bark", 5}});
    dog->Get<DoggyBrain>()->Load(mind);
    dog->Get<DogGutController>()->Load({{{.path = "GutFlora/Podge"}}});
    data.dogs = game.dogs->GetSavedDogs();
    before = *game.dogs->GetSaveableDogFromDog(dog);
  }
  EXPECT_EQ(before.roomUID, 2);
  EXPECT_FALSE(before.dogGene.dogGene.empty());
  EXPECT_TRUE(data.dogs->dogs.back().dogGene.dogGene.empty()) << "packed in the saved copy alone";
  SaveableDog asleep = data.dogs->dogs.front();
  asleep.dogID = 4000;
  asleep.inCocoon = true;
  data.dogs->dogs.push_back(asleep);

  Game game;
  game.dogs->maxDogs = 2;
  std::optional<Vector3> arrival;
  game.dogs->dogsChanged.Listen(game.dogs, [&] {
    if (const auto dog = game.dogs->GetDogFromID(before.dogID); dog && !arrival)
      arrival = dog->Get<LegController>()->bodyFront->Position();
  });
  game.transition->allDogsLoaded = false;
  game.dogs->LoadSavedDogs(data);
  EXPECT_FALSE(game.transition->allDogsLoaded);
  game.WaitForDogs();
  game.Wait(0.1f);
  EXPECT_TRUE(game.transition->allDogsLoaded);

  const SaveableDog after = game.dogs->GenerateSaveableDogFromDog(game.dogs->GetDogFromID(before.dogID));
  EXPECT_EQ(after.dogGene.dogGene, before.dogGene.dogGene);
  EXPECT_EQ(after.dogGene.domRecGene, before.dogGene.domRecGene);
  EXPECT_EQ(after.brain->dogAge, DogAge::TEEN);
  EXPECT_NEAR(after.brain->hunger, before.brain->hunger, 0.02f);
  EXPECT_EQ(after.gut->gutFlora.size(), 1);
  EXPECT_EQ(after.brain->personality->loudnessPersonality, LoudnessPersonalityType::QUIET);
  EXPECT_THAT(after.brain->reinforcement.values, ElementsAre(5));
  EXPECT_EQ(after.roomUID, 2);
  EXPECT_LT((*arrival - *before.bodyFrontPosition).Length(), 0.3f);
  EXPECT_EQ(game.dogs->GetSaveableDogFromID(before.dogID)->dogName, before.dogName);
  EXPECT_FALSE(game.dogs->GetSaveableDogFromID(data.dogs->dogs.front().dogID)->inWorld);
  EXPECT_EQ(game.dogs->GetOrderedDogUIDs().back(), asleep.dogID) << "behind those that can be played with";
}

TEST_F(Registry, TheQueueGoesOnAfterADogThatFails) {
  const uint64_t id = dogs->GetIDFromDog(Invite());
  DogRegistration::SafeDestroy(dogs->GetDogFromID(id));
  const auto Fail = [](DogLooks&) { throw std::runtime_error("Out of legs."); };
  EXPECT_FALSE(Invite({.existingDog = *dogs->GetSaveableDogFromID(id), .overrideLooks = Fail}));
  EXPECT_FALSE(dogs->GetSaveableDogFromID(id)->inWorld);

  int calls = 0;
  dogs->RequestNewDog({.callback = [&](Ref<Object> dog) { calls += !dog; }});
  Wait(0.1f);
  world.FindComponent<DogCreation>()->object->Remove();  // half built
  EXPECT_TRUE(Invite());
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(dogs->GetAllOwnedDogs().size(), 2);
}

TEST_F(Registry, ACodeGivesTheSameDogInStorageEvenAtTheCap) {
  dogs->maxDogs = 1;
  const SaveableDogPersonality nature{.foodPersonality = FoodPersonalityType::FOOD_AVERSE};
  const Ref<Object> dog =
      Invite({.pos = {0, 1, 0}, .randomGenome = true, .customDogAge = DogAge::CHILD, .customDogPersonality = nature});
  const SaveableDog original = *dogs->GetSaveableDogFromDog(dog);
  const std::string code = *DogCode::Write(original);
  for (const std::string& bad : {std::string(), code.substr(0, code.size() / 2), std::string(1 << 20, '^')})
    EXPECT_FALSE(dogs->TryImportDog(bad));

  std::vector<uint64_t> imported;
  for (int i = 0; i < 2; ++i) ASSERT_TRUE(dogs->TryImportDog(code, [&](auto id) { imported.push_back(*id); }));
  WaitForDogs();
  ASSERT_EQ(imported.size(), 2);
  const SaveableDog& copy = *dogs->GetSaveableDogFromID(imported[0]);
  EXPECT_FALSE(copy.inWorld);
  EXPECT_EQ(copy.dogGene.dogGene, original.dogGene.dogGene);
  EXPECT_EQ(copy.brain->dogAge, DogAge::CHILD);
  EXPECT_EQ(copy.brain->personality->foodPersonality, FoodPersonalityType::FOOD_AVERSE);
  EXPECT_THAT(dogs->GetOrderedDogUIDs(), ElementsAre(original.dogID));
}

TEST_F(Registry, APuffWhoseParticlesEndEarlyStillHatchesTheBaseDog) {
  const Ref<Object> puff = world.Make(Template("Particles/genePill"), Vector3{0, 1, 0});
  puff->Get<Particles>()->loops = false;
  puff->Get<Particles>()->Stop();
  Ref<Object> hatched;
  const auto spawner = puff->Get<ObjectSpawnParticles>();
  spawner->SetSpawnNewDog({.dogGene = SaveableDogGene{}});
  spawner->RegisterRequestIntention();
  spawner->SetSpawnCallback([&](Ref<Object> dog) { hatched = dog; });
  EXPECT_EQ(dogs->GetNumberOfOwnedAndLoadingDogsIncludingGhosts(), 1);
  Wait(2);
  ASSERT_TRUE(hatched);
  EXPECT_FALSE(puff);
  EXPECT_EQ(dogs->GetNumberOfOwnedAndLoadingDogsIncludingGhosts(), 1);
  EXPECT_EQ(hatched->Get<MasterDogGene>()->GetFullGene(), MasterDogGene().GenerateNewGene(false, world.random));
}

TEST_F(Registry, APuffBeyondAWallBringsItsDogIntoTheRoom) {
  const Ref<Object> puff = world.Make(Template("Particles/genePill"), Vector3{0, 1, 13});
  Ref<Object> hatched;
  puff->Get<ObjectSpawnParticles>()->SetSpawnNewDog({});
  puff->Get<ObjectSpawnParticles>()->SetExpectedRoom(1);
  puff->Get<ObjectSpawnParticles>()->SetSpawnCallback([&](Ref<Object> dog) { hatched = dog; });
  Wait(2);
  ASSERT_TRUE(hatched);
  EXPECT_EQ(hatched->Get<BoundingBoxComponent>()->GetRoomUID(true), 1);
}

TEST_F(Registry, APuffBringsAnItem) {
  const auto spawner = world.Make(Template("Particles/genePill"), Vector3{0, 1, 0})->Get<ObjectSpawnParticles>();
  Ref<Object> item;
  spawner->SetContainedItem(inventory->GetItemForPath(ball));
  spawner->SetSpawnCallback([&](Ref<Object> spawned) { item = spawned; });
  Wait(2);
  ASSERT_TRUE(item);
  EXPECT_FALSE(ObjectRegistration::IsIDTemporary(item->Get<ObjectID>()->GetUID()));
  EXPECT_FALSE(spawner);
}

TEST_F(Registry, ADogSavedWithoutAnIDOfItsOwnGetsOne) {
  Invite();
  PlayerData data;
  data.dogs = dogs->GetSavedDogs();
  data.dogs->dogs.resize(4, data.dogs->dogs.front());
  data.dogs->dogs[0].dogID = 7;  // a temporary one
  data.dogs->dogs[1].dogID = UINT64_MAX;
  data.dogs->dogs[2].dogID = data.dogs->dogs[3].dogID = 5000;
  dogs->LoadSavedDogs(data);
  WaitForDogs();
  ASSERT_EQ(dogs->GetOrderedDogUIDs().size(), 5);
  for (const uint64_t id : dogs->GetOrderedDogUIDs()) {
    EXPECT_FALSE(ObjectRegistration::IsIDTemporary(id));
    EXPECT_TRUE(dogs->GetDogFromID(id)) << id;
  }
}
