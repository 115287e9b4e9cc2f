#include "dog/registry/HomeForDogs.h"
#include "dog/registry/portraits/DogStage.h"
#include "dog/registry/storage/DogStorage.h"

using Storage = HomeForDogs;
using enum DogLabelType;

static std::vector<uint64_t> IDsOf(const std::vector<StorageEntry>& entries) {
  std::vector<uint64_t> ids;
  for (const StorageEntry& entry : entries) ids.push_back(*entry.dogID);
  return ids;
}

TEST_F(Storage, FiltersAddUp) {
  dogs->roster.AddOwnedDog({.dogID = 1004});
  dogs->roster.AddOwnedDog({.dogID = 1003, .inCocoon = true});
  dogs->roster.AddOwnedDog({.dogID = 1002, .labelType = DIAMOND});
  dogs->roster.AddOwnedDog({.dogID = 1001, .favorite = true});
  const std::pair<std::set<DogLabelType>, std::vector<uint64_t>> cases[] = {
      {{}, {1001, 1002, 1003, 1004}},    {{STAR}, {1001}}, {{COCOON}, {1003}},
      {{COCOON, DIAMOND}, {1002, 1003}}, {{CIRCLE}, {}},   {{MEMORIAL}, {1001, 1002, 1003, 1004}}};
  for (const auto& [filters, listed] : cases) EXPECT_EQ(IDsOf(DogStorage{.activeTabTypes = filters}.Stored()), listed);
}

TEST_F(Storage, TakesInOnlyDogsThatAreOwned) {
  for (const uint64_t dogID : {1001, 1002}) dogs->roster.AddOwnedDog({.dogID = dogID});
  for (const uint64_t dogID : {1001, 1003}) dogs->roster.OnOwnedDogStored(dogID);
  EXPECT_EQ(dogs->roster.OwnedDogIDs(), (std::vector<uint64_t>{1001, 1002}));
  EXPECT_TRUE(Log::Has("Attempting to store an owned dog: 1003 but it is not in our list of owned dogs."));
}

TEST_F(Storage, ADogOnItsWayCountsAsAtHomeAndCanStillBeReleased) {
  dogs->maxDogs = 1;
  const DogStorage storage;
  const StorageEntry first{dogs->GetIDFromDog(Invite())};
  ASSERT_TRUE(DogStorage::Store(first));
  const StorageEntry second{dogs->GetIDFromDog(Invite())};
  EXPECT_FALSE(DogStorage::CanBringOut(first));
  ASSERT_TRUE(DogStorage::Store(second));

  ASSERT_TRUE(DogStorage::BringOut(first));
  EXPECT_FALSE(DogStorage::BringOut(first));
  EXPECT_EQ(storage.AtHome(), std::vector{first});
  EXPECT_EQ(storage.Stored(), std::vector{second});
  Wait(0.1f);
  DogStorage::LetGo(first);
  WaitForDogs();
  EXPECT_EQ(dogs->roster.OwnedDogIDs(), std::vector{*second.dogID});
  EXPECT_TRUE(dogs->GetAllDogs().empty());
}

TEST_F(Storage, AStageKeepsOnlyTheDogThatIsWanted) {
  const Ref<DogStage> stage = world.Make(Template("screens/dogs/DogStage"))->Get<DogStage>();
  int arrivals = 0;
  stage->dogArrived.Listen(stage, [&] { ++arrivals; });
  for (const DogAge age : {DogAge::ADULT, DogAge::TEEN, DogAge::PUPPY}) stage->Show(DogRequest{.customDogAge = age});
  WaitForDogs();
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(stage->Dog()->Get<DoggyBrain>()->GetCurrentDogAge(), DogAge::PUPPY);
  EXPECT_EQ(world.FindComponents<DoggyBrain>().size(), 1);
  EXPECT_EQ(dogs->GetDogCount(), 0);

  stage->Show(DogRequest{});
  stage->object->Remove();
  WaitForDogs();
  EXPECT_TRUE(world.FindComponents<DoggyBrain>().empty());
}
