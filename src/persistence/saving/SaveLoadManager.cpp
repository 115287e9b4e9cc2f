/*
 * Gives the rest of the game access to the loaded save and to the name of the active slot. The
 * manager is found through the object registry, the name through the holder that outlives scenes.
 */
#include "persistence/saving/SaveLoadManager.h"

#include "core/registry/ObjectRegistration.h"
#include "persistence/records/SaveFile.h"
#include "persistence/saving/ActiveSaveFile.h"
#include "persistence/saving/SaveSlots.h"

COMPONENT(SaveLoadManager)

Ref<SaveLoadManager> SaveLoadManager::Current() {
  const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
  return registry ? registry->saveLoadManager : nullptr;
}

std::string SaveLoadManager::ActiveFile() const {
  const auto holder = GlobalIfAny<ActiveSaveFile>();
  return holder ? holder->GetActiveSaveFile() : SaveSlots::GetFirstFileName();
}

void SaveLoadManager::SetActiveFile(const std::string& newActiveFile) {
  if (const auto holder = Global<ActiveSaveFile>()) holder->SetActiveSaveFile(newActiveFile);
}

const PlayerData* SaveLoadManager::LoadedPlayerData() const {
  // Points into the loaded game; null until one is loaded.
  return loadedFile ? &*loadedFile->mainData : nullptr;
}

bool SaveLoadManager::HasGeneratedPortraits() const {
  const PlayerData* data = LoadedPlayerData();
  // A new save counts as having its portraits. The first full save clears that mark and sets the
  // other, so the answer stays true.
  return data && (data->newSave || data->hasGeneratedCorePortraits);
}

const SaveableDog* SaveLoadManager::Parent(std::optional<SaveableDog> PlayerData::*which) const {
  // The pointer is good only until ClearBreedingDogs or another pair empties or overwrites the
  // record.
  if (const PlayerData* data = LoadedPlayerData(); data && data->*which) return &*(data->*which);
  Log::Error("No valid save file for: " + SaveSlots::FullPath(ActiveFile()));
  return nullptr;
}

const SaveableDog* SaveLoadManager::GetDogA() const {
  return Parent(&PlayerData::dogToBreedA);
}
const SaveableDog* SaveLoadManager::GetDogB() const {
  return Parent(&PlayerData::dogToBreedB);
}
