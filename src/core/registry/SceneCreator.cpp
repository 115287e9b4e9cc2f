#include "core/registry/SceneCreator.h"

#include "core/registry/ObjectRegistration.h"
#include "core/registry/RegisterGlobalObject.h"
#include "persistence/settings/GameSettings.h"
#include "persistence/settings/GlobalProperties.h"

COMPONENT(SceneCreator)

static constexpr const char* saveFileHolderName = "SaveFileHolder";
static constexpr const char* persistentHolderName = "Persistent Objects";

void SceneCreator::Created() {
  World& world = object->world;
  GlobalProperties::UpdateGravity(world);
  GlobalProperties::UpdateTargetFramerate(world);

  persistentHolder = world.Find(persistentHolderName);
  if (!persistentHolder) CreatePersistentObjects();
  holderObj = world.Make("Global Objects");
  const Ref<Object> registry = Copy(objectRegistration, holderObj);
  ObjectRegistration::registryRef = registry ? registry->Get<ObjectRegistration>() : nullptr;
  if (!ObjectRegistration::registryRef) return Log::Error("The scene has no object registry.");

  Register(Copy(sceneManager, holderObj));
  Ref<Object> saveFile = world.Find(saveFileHolderName);
  if (!saveFile && (saveFile = Copy(saveFileHolder, nullptr))) {
    saveFile->name = saveFileHolderName;
    saveFile->KeepAcrossScenes();
  }
  Register(saveFile);
  if (persistentHolder)
    for (const Ref<Object>& child : persistentHolder->Children()) Register(child);
  CreateAll(startupObjs);
  CreateAll(customSceneObjects);
  ObjectRegistration::registryRef->InitializeSaveLoadManager();
  if (!createStandardGUI) return;

  CreateAll(GUIStartupObjs);
  GameSettings::ApplyStoredSettings(world, mainMenuScreen);
  ObjectRegistration::registryRef->LoadData(loadPenData, mainMenuScreen);
}

void SceneCreator::CreatePersistentObjects() {
  if (persistentObjs.empty()) return;
  persistentHolder = object->world.Make(persistentHolderName);
  persistentHolder->KeepAcrossScenes();
  for (const Template& recipe : persistentObjs) Copy(recipe, persistentHolder);
}

Ref<Object> SceneCreator::Copy(const Template& recipe, Ref<Object> holder) {
  return recipe ? object->world.Make(recipe, {}, holder) : nullptr;
}

void SceneCreator::CreateAll(const std::vector<Template>& recipes) {
  for (const Template& recipe : recipes) Register(Copy(recipe, holderObj));
}

void SceneCreator::Register(Ref<Object> copy) {
  if (const auto slot = copy ? copy->Get<RegisterGlobalObject>() : nullptr)
    slot->Register(*ObjectRegistration::registryRef);
}
