/*
 * A saved game is written to a slot and the real home scene is loaded from it, so tests begin
 * where a player would. Start comes first, since the other helpers reach into objects of the
 * loaded scene. Waiting is done by stepping the world until a condition holds, with a limit.
 */
#pragma once
#include "dog/registry/roster/DogRegistration.h"
#include "gut_garden/capsules/Capsule.h"
#include "home/DogHome.h"
#include "persistence/saving/SlotFolder.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/hud/GUIManagerPens.h"
#include "player/inventory/InventoryManager.h"

/// The real home, begun from a slot.
struct Progression : SlotFolder {
  // At most 900 frames of 1/60 s, which is 15 simulated seconds. The condition is asked before
  // each frame, so one that already holds costs no time, and it is asked once more at the end.
  bool Until(const std::function<bool()>& isSo) {
    for (int frame = 0; frame < 900 && !isSo(); ++frame) world.Tick(1 / 60.f);
    return isSo();
  }
  void Arrive(const std::string& scene) {
    // The name alone is not enough, because the scene must also have started.
    ASSERT_TRUE(Until([&] { return world.SceneName() == scene && Global<SceneManagerBase>()->HasSceneStarted(); }));
  }
  void Start(TutorialState state = TutorialState::FINISHED, const std::function<void(PlayerData&)>& change = {}) {
    SaveFile game;
    game.mainData->tutorialState = state;
    // Runs after the tutorial state is set and before the slot is written, so it can override
    // anything in the save.
    if (change) change(*game.mainData);
    ASSERT_EQ(SafeWrite(slot, game, "test").Try(), SafeWrite::Outcome::Saved);
    world.LoadScene("01_home");
    // When Start is called again from the home, the old scene has the same name. This frame lets
    // the new one take over before Arrive looks.
    world.Tick(1 / 60.f);
    Arrive("01_home");
  }
  /// Which saves the game and loads it again.
  void TravelAndReturn() {
    const std::vector<SaveableDog> dogs = Global<DogRegistration>()->GetAllOwnedDogs();
    // Needs at least two owned dogs, otherwise at() throws.
    Global<SceneManagerBase>()->GoToBreedingCenter(dogs.at(0), dogs.at(1), {});
    Arrive("02_breedingCenter");
    Global<SceneManagerBase>()->GoHome(false, true);
    Arrive("01_home");
  }
  static PlayerInventory& Inventory() { return Global<InventoryManager>()->playerInventory; }
  static const InventoryItem* Item(const char* path) { return Global<InventoryManager>()->GetItemForPath(path); }
  static bool IsShown(const char* name) { return Global<GUIManagerPens>()->object->FindBelow(name)->IsActive(); }
  Ref<Capsule> MakeCapsule() {
    return Global<DogHome>()->TrySpawnItem(Item("Items/Special/Capsule"), {5, -8, 5}, {}, false)->Get<Capsule>();
  }

  World world;
};
