/*
 * Tells a caller whether a save is held, and hands that save's home scene to the registry. The
 * transition hears that the dogs are loaded last, once the registry has taken the objects and
 * cocoons.
 */
#include "persistence/SaveLoadManager.h"

#include "core/ObjectRegistration.h"
#include "persistence/SceneTransition.h"

void SaveLoadManager::LoadData(SaveFinishedCallback callback) {
  callback(playerData.has_value());
}

void SaveLoadManager::LoadNonDependentData(bool loadPenData) {
  if (playerData && loadPenData) {
    registry.LoadIDCounter(&*playerData);
    const auto& objects = playerData->worldTaggedObjectsHome;
    registry.LoadTaggedObjects(objects ? &*objects : nullptr);
    registry.LoadCocoons(objects ? &*objects : nullptr);
  }
  if (const auto transition = registry.GetGlobalComponent<SceneTransition>(GlobalObject::SCENE_TRANSITION))
    transition->OnAllDogsLoaded(false);
}
