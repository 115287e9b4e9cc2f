/*
 * Runs the real scenes against real files and checks what travelling and saving leave in memory
 * and on the disk. Start loads the home and waits until it has started, and the tests then travel,
 * save or fill the disk. Scene changes and saves take several frames, so their results are awaited
 * with Until or Arrive. Both tick the world, and without those ticks nothing would go on.
 */
#include "core/cheats/CheatEngine.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "persistence/saving/SlotFolder.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryManager.h"
#include "port/DiyMsg.h"

/// The real scenes on real files.
struct Travel : SlotFolder {
  // Gives up after 900 frames, which is 15 seconds of game time. The ASSERT leaves just this
  // function, so the test that called it goes on after a failure.
  void Until(const std::function<bool()>& isSo) {
    for (int frame = 0; frame < 900 && !isSo(); ++frame) world.Tick(1 / 60.f);
    ASSERT_TRUE(isSo());
  }
  void Arrive(const std::string& scene) {
    // The name is compared first, so the manager is asked only when the wanted scene is there. It
    // is looked up in every frame, as it can change with the scene.
    Until([&] { return world.SceneName() == scene && Global<SceneManagerBase>()->HasSceneStarted(); });
  }
  void Start() {
    world.LoadScene("01_home");
    Arrive("01_home");
  }
  /// With one dog that is still in the queue.
  void GoBreeding(SaveFinishedCallback callback = {}) {
    // The dog is not awaited here, so the journey begins while it is still on its way.
    Global<DogHome>()->TrySpawnDog();
    Global<SceneManagerBase>()->GoToBreedingCenter({.dogName = "A"}, {.dogName = "B"}, callback);
  }
  static void FillTheDisk() {
    // Reading and renaming still work; just the writing of bytes fails. The trouble lasts until a
    // test clears it or the fixture goes.
    PrivateFiles::trouble = [](PrivateFiles::Step step) { return step == PrivateFiles::Step::Write ? ENOSPC : 0; };
  }
  static size_t Eggs() { return Global<InventoryManager>()->playerInventory.GetSavedInventory().heldEggs.size(); }

  // Made after the base has emptied the folder, so no scene can find files of an earlier test.
  World world;
};

TEST_F(Travel, StagesRunInOrderAndAFailedWayHomeLosesNothing) {
  Start();
  using enum SaveLoadManager::Stage;
  EXPECT_THAT(SaveLoadManager::Current()->loadedStages,
              testing::ElementsAre(GameplaySettings, Goals, GameMode, Tutorial, DateTime, Research, Inventory,
                                   FloraUnlocks, GhostManager, Buildables, Cocoons, Dogs, DogDens, Construction,
                                   WorldObjects, NonDependentData));
  GoBreeding();
  Arrive("02_breedingCenter");
  EXPECT_TRUE(SaveLoadManager::Current()->allDataLoaded);
  EXPECT_EQ(SaveLoadManager::Current()->GetDogB()->dogName, "B");
  EXPECT_THAT(Global<DogRegistration>()->GetAllDogs(), testing::IsEmpty());

  // Taken after the journey out has been saved. The egg that is added below exists in memory
  // alone.
  const std::string onDisk = PrivateFiles::Read(slot);
  const size_t eggs = Eggs();
  CheatEngine::AddUnfertilizedEggToInventory(1, true);
  FillTheDisk();
  Global<SceneManagerBase>()->GoHome(false, true);
  Arrive("01_home");
  // On this way home the cocoons come last, whereas the first start loaded them before the dogs.
  EXPECT_EQ(SaveLoadManager::Current()->loadedStages.back(), Cocoons) << "they wait for the dogs";
  EXPECT_EQ(Global<DogRegistration>()->GetAllDogs().size(), 1);
  // The extra egg never reached the disk, so it can only have come home in memory.
  EXPECT_EQ(Eggs(), eggs + 1);
  EXPECT_TRUE(world.FindComponent<DiyMsg>());

  PrivateFiles::trouble = nullptr;
  Global<SceneManagerBase>()->GoToTitle();
  Arrive("00_title");
  EXPECT_EQ(PrivateFiles::Read(slot), onDisk) << "going to the title saves nothing";
}

TEST_F(Travel, AJourneyThatCannotBeSavedDoesNotBegin) {
  Start();
  FillTheDisk();
  std::vector<bool> answers;
  // A list and not a flag, so that a callback that is called twice, or not at all, is noticed too.
  GoBreeding([&](bool success) { answers.push_back(success); });
  Until([&] { return world.clock.sceneNow > 5; });
  EXPECT_THAT(answers, testing::ElementsAre(false));
  EXPECT_EQ(world.SceneName(), "01_home");
}

TEST_F(Travel, ASaveWaitsForADogThatIsOnItsWay) {
  Start();
  Global<DogHome>()->TrySpawnDog();
  // Turns true only on success, so a save that fails makes Until run out.
  bool isSaved = false;
  SaveLoadManager::Current()->SaveEverything([&](bool success) { isSaved = success; });
  Until([&] { return isSaved; });
  EXPECT_EQ(SaveSlots::GetDataForFile(slot).value().dogs.value().dogs.size(), 1);
}

TEST_F(Travel, APartialSaveWritesOnlyItsPart) {
  Start();
  CheatEngine::AddUnfertilizedEggToInventory(1, true);
  // A lifespan of -3 is impossible and ends up as 1 in the file.
  GameSettings::SetAverageAdultDogLifespanInMinutes(-3);
  SaveLoadManager::Current()->SaveGameplaySettings(nullptr);
  const PlayerData data = SaveSlots::GetDataForFile(slot).value();
  EXPECT_EQ(data.customAverageAdultDogLifespanInMinutes, 1);
  // The egg is in memory by now, but a save of the settings must not carry the inventory along.
  EXPECT_FALSE(data.inventory);
  EXPECT_TRUE(data.newSave);
}

TEST_F(Travel, DevelopersCanBuildTheBreedingCenterAtHome) {
  Start();
  CheatEngine::cheatRef->saveModeBreedingOverride = true;
  bool isSaved = false;
  SaveLoadManager::Current()->SaveEverything([&](bool success) { isSaved = success; });
  Until([&] { return isSaved; });
  const PlayerData data = SaveSlots::GetDataForFile(slot).value();
  // With the override the rooms of the home are stored as the breeding center, and the home's own
  // place stays empty.
  EXPECT_FALSE(data.dogPenHome);
  EXPECT_FALSE(data.dogPenBreedingCenter.value().rooms.empty());
}

TEST_F(Travel, AnUnreadableSlotLeadsBackToTheTitle) {
  PrivateFiles::Write(slot, "from nowhere");
  world.LoadScene("01_home");
  Arrive("00_title");
  EXPECT_TRUE(world.FindComponent<DiyMsg>());
  // The damaged file is left byte for byte as it was, and no fresh game is written over it.
  EXPECT_EQ(PrivateFiles::Read(slot), "from nowhere");
}
