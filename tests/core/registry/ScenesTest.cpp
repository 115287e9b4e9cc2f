#include "SmallHome.h"

#include "core/cheats/CheatEngine.h"
#include "core/registry/ObjectRegistration.h"
#include "core/registry/RegisterGlobalObject.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "persistence/scenes/SceneTransition.h"
#include "player/inventory/InventoryManager.h"

struct Scenes : testing::Test {
  Scenes() { Resources::roots = shippedData; }

  /// The registry of the scene, once it is there.
  ObjectRegistration& Enter(const char* scene) {
    const Ref<ObjectRegistration> before = ObjectRegistration::registryRef;
    const auto curtain = Global<SceneTransition>();
    if (curtain) curtain->TransitionToScene(scene);
    else world.LoadScene(scene);
    for (int i = 0; i < 150; ++i) world.Tick(1 / 60.f);
    EXPECT_FALSE(before);
    return *ObjectRegistration::registryRef;
  }
  template <class T>
  Ref<T> Get(GlobalObject slot) {
    return GlobalIfAny<T>(slot);
  }
  World world;
};

TEST_F(Scenes, TitleHomeAndBreedingCentreComeInTurn) {
  Log::Clear();
  Enter("00_title");
  EXPECT_EQ(world.Get<Physics>().gravity, (Vector3{0, -29.43f, 0}));
  EXPECT_TRUE(Get<DogRegistration>(GlobalObject::DOG_REGISTRATION)) << "dogs play on the title";
  EXPECT_TRUE(Get<SceneTransition>(GlobalObject::SCENE_TRANSITION)->allDogsLoaded) << "or the curtain never lifts";
  EXPECT_EQ(Get<SceneManagerBase>(GlobalObject::SCENE_MANAGER)->currentGameMode, GameMode::HOME);
  const auto inventory = Get<InventoryManager>(GlobalObject::INVENTORY_MANAGER);
  const Ref<Object> saveFile = ObjectRegistration::registryRef->GetGlobalObject(GlobalObject::SAVE_FILE_HOLDER);

  for (const char* scene : {"01_home", "02_breedingCenter", "01_home", "00_title"}) {
    Enter(scene);
    EXPECT_EQ(Get<InventoryManager>(GlobalObject::INVENTORY_MANAGER), inventory) << "made once";
    EXPECT_EQ(ObjectRegistration::registryRef->GetGlobalObject(GlobalObject::SAVE_FILE_HOLDER), saveFile);
    EXPECT_EQ(world.FindComponents<InventoryManager>().size(), 1);
    EXPECT_EQ(world.FindComponents<ObjectRegistration>().size(), 1);
    const bool isBreeding = world.SceneName() == "02_breedingCenter";
    EXPECT_EQ(Get<SceneManagerBase>(GlobalObject::SCENE_MANAGER)->currentGameMode,
              isBreeding ? GameMode::BREEDING : GameMode::HOME);
    EXPECT_TRUE(Get<SceneTransition>(GlobalObject::SCENE_TRANSITION)->allDogsLoaded);
    EXPECT_TRUE(CheatEngine::cheatRef);
  }
  for (const Log::Line& line : Log::lines) {
    const bool missesParents = line.text.starts_with("No initial dog") || line.text.starts_with("No valid save file");
    EXPECT_TRUE(line.level == Log::Level::Info || missesParents) << line.text;
  }
}

/// What fills a slot by itself in each scene is forgotten when it goes.
TEST_F(Scenes, OldServicesDoNotComeBack) {
  Enter("01_home");
  const Ref<Object> wanderer = world.Make("Wanderer");
  wanderer->KeepAcrossScenes();
  const auto slot = wanderer->Add<RegisterGlobalObject>();
  slot->objectType = GlobalObject::STUDIO;
  slot->autoRegisterOnSceneLoad = true;
  world.Tick(0.02f);
  EXPECT_EQ(Enter("02_breedingCenter").GetGlobalObject(GlobalObject::STUDIO, true), wanderer);
  wanderer->Remove();
  EXPECT_FALSE(Enter("01_home").GetGlobalObject(GlobalObject::STUDIO, true));
}
