#include "persistence/saving/SaveLoadManager.h"

#include "core/registry/ObjectRegistration.h"
#include "persistence/scenes/SceneTransition.h"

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
  if (const auto transition = Global<SceneTransition>()) transition->OnAllDogsLoaded(false);
}
