/*
 * Drives the cheats frame by frame and reads their effect from the world clock, the dog's brain,
 * the inventory and the hud. Changes of speed are requested on the engine and show up in the
 * clock's scale, step and frame rate over the next frames. The text commands are static calls,
 * whose results are read back from the fixture's engine and from dog 1000.
 */
#include "SmallHome.h"
#include "core/cheats/CheatEngine.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "engine/input/Input.h"
#include "player/hud/GUIManagerPens.h"

struct Cheating : SmallHome {
  const Ref<CheatEngine> cheats = world.Make("Settings")->Add<CheatEngine>();
  const Ref<DoggyBrain> brain = AddDog(1000, {})->Add<DoggyBrain>();
  const Clock& clock = world.clock;
};

TEST_F(Cheating, SlowMotionRampsThereAndBack) {
  Frame();
  cheats->ToggleSlowmo();
  float slowest = 1;
  // `slowest` is renewed after each pass, so a frame is compared with the one before: the scale
  // may stay or fall, but not rise.
  for (int i = 0; i < 10; ++i, slowest = clock.scale) {
    Frame();
    EXPECT_LE(clock.scale, slowest);
    EXPECT_GT(clock.scale, 0.3f) << "not at once";
  }
  for (int i = 0; i < 30; ++i) Frame();
  EXPECT_EQ(clock.scale, 0.25f);
  // The step shrinks with the scale, 0.02 * 0.25 = 0.005, while the frame rate goes from 60 to
  // 180, threefold and not fourfold.
  EXPECT_FLOAT_EQ(clock.step, 0.005f);
  EXPECT_EQ(clock.frameRate, 180);
  cheats->ToggleSlowmo();
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_EQ(clock.scale, 1);
  EXPECT_FLOAT_EQ(clock.step, 0.02f);
  EXPECT_EQ(clock.frameRate, 60);
}

TEST_F(Cheating, SlowMotionEndsWithItsScene) {
  cheats->ToggleSlowmo();
  for (int i = 0; i < 40; ++i) Frame();
  // The clock belongs to the world and outlives the engine, so removal has to restore it, within
  // one frame and without a ramp.
  cheats->object->Remove();
  Frame();
  EXPECT_EQ(clock.scale, 1);
  EXPECT_FLOAT_EQ(clock.step, 0.02f);
}

TEST_F(Cheating, FastTimeComesAtOnceAndStandstillNever) {
  cheats->autoTimescale = true;
  Frame();
  Frame();
  EXPECT_EQ(clock.scale, 10);
  // This sets the factor but does not switch it on: time runs at 1 while the 5 is kept.
  CheatEngine::ResetCheatTimescale(5);
  cheats->autoTimescale = false;
  Frame();
  EXPECT_EQ(clock.scale, 1);
  EXPECT_EQ(cheats->cheatTimescale, 5);

  cheats->cheatTimescale = 0;
  cheats->autoTimescale = cheats->framerateUpdateOnTimescale = true;
  for (int i = 0; i < 30; ++i) Frame();
  EXPECT_EQ(clock.scale, 1);
  EXPECT_EQ(clock.frameRate, 60);
  EXPECT_TRUE(Log::Has("Time cannot be slowed down to a standstill"));
}

TEST_F(Cheating, AMomentOfSlowMotion) {
  Frame();
  cheats->RequestSpeedRamp(0.2f, 0.1f);
  // After 5 frames nothing has happened yet, after 22 time runs at less than half speed, and after
  // 82 it is normal again without a second call.
  for (int i = 0; i < 5; ++i) Frame();
  EXPECT_EQ(clock.scale, 1);
  for (int i = 0; i < 17; ++i) Frame();
  EXPECT_LT(clock.scale, 0.5f);
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_EQ(clock.scale, 1);
}

TEST_F(Cheating, CommandsChangeDogs) {
  CheatEngine::SetEnergyPersonality(1000, "Goof");
  EXPECT_EQ(brain->personality.energyPersonality, EnergyPersonalityType::GOOF);
  CheatEngine::SetEnergyPersonality(1000, "xyz");
  EXPECT_EQ(brain->personality.energyPersonality, EnergyPersonalityType::GOOF);
  CheatEngine::SetDebugDogAge("ANC");
  EXPECT_EQ(cheats->debugDogAge, DogAge::ANCIENT);
  CheatEngine::SetDebugDogAge("ADULT");
  EXPECT_EQ(cheats->debugDogAge, DogAge::YOUNG_ADULT) << "the first one that has it in its name";
  CheatEngine::SetDebugDogAge("old");
  EXPECT_TRUE(Log::Has("No valid age found for: old"));
  CheatEngine::SetDogHunger(1000, 0.4f);
  EXPECT_FLOAT_EQ(brain->GetCurrentHunger(), 0.4f);

  AddRoom(0, {{}, {9, 9, 9}});
  CheatEngine::SpawnItem("red apple", 3);
  for (int i = 0; i < 20; ++i) Frame();
  EXPECT_EQ(registry->GetAllObjectsForTag(TagsEnum::FOOD).size(), 3);

  CheatEngine::AddUnfertilizedEggToInventory(80);
  // The 80 asked for are cut to 50. That is no limit of the inventory itself, which holds 51 after
  // the last call.
  EXPECT_EQ(inventory->playerInventory.GetNumberOfHeldEggs(false), 50);
  Global<SceneManagerBase>()->currentGameMode = GameMode::BREEDING;
  CheatEngine::AddUnfertilizedEggToInventory(1);
  EXPECT_EQ(inventory->playerInventory.GetNumberOfHeldEggs(false), 50) << "not in the breeding centre";
  CheatEngine::AddUnfertilizedEggToInventory(1, true);
  EXPECT_EQ(inventory->playerInventory.GetNumberOfHeldEggs(false), 51) << "unless the game itself does it";

  CheatEngine::DestroyAllDogs({}, false, true);
  Frame();
  EXPECT_FALSE(brain);
  EXPECT_FALSE(dogs->GetSaveableDogFromID(1000)->inWorld);
}

TEST_F(Cheating, PlayersCannotCheat) {
  cheats->clearDataOnLoad = cheats->autoTimescale = true;
  cheats->ForgetDeveloperSettings();
  EXPECT_TRUE(cheats->publicBuild);
  EXPECT_FALSE(cheats->clearDataOnLoad);
  cheats->cheatTimescale = 10;
  // Neither key is released, so both are down together, and still the factor 10 must not reach the
  // clock.
  world.Get<Input>().Add({.kind = InputEvent::Kind::Pressed, .key = Key::LeftControl});
  world.Get<Input>().Add({.kind = InputEvent::Kind::Pressed, .key = Key::T});
  for (int i = 0; i < 5; ++i) Frame();
  EXPECT_EQ(clock.scale, 1);
}

TEST_F(Cheating, PauseKey) {
  const auto hud = AddService<GUIManagerPens>(GlobalObject::GUI);
  hud->pauseMenuGUIBlueprint = Template("interface/Label");
  Frame();
  const auto Press = [&] {
    // Both events are queued before the first frame, so one call is a whole tap.
    world.Get<Input>().Add({.kind = InputEvent::Kind::Pressed, .key = Key::P});
    world.Get<Input>().Add({.kind = InputEvent::Kind::Released, .key = Key::P});
    Frame();
    Frame();
  };
  cheats->demoMode = true;
  Press();
  EXPECT_FALSE(world.Find("Label"));
  cheats->demoMode = false;
  Press();
  EXPECT_TRUE(world.Find("Label"));
}
