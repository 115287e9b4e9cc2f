/*
 * Tracks which room objects are unlocked and which remain in the pool for random unlocking.
 * Created indexes the data files by id, and LoadSavedResearch then builds the pool from that index
 * and the saved list. Later unlocks go through Complete, which moves an id from the pool to the
 * completed list.
 */
#include "progression/goals/ResearchManager.h"

#include "core/util/ListUtil.h"
#include "engine/scene/World.h"
#include "persistence/records/SaveFile.h"
#include "progression/goals/Researchable.h"

COMPONENT(ResearchManager)

void ResearchManager::Created() {
  for (const Researchable* item : Resources::LoadAll<Researchable>("Researchables")) {
    const std::string ID = GetIDForResearchable(item);
    if (ID.empty()) continue;
    // Only entries with a room object get this far, so the other methods use that pointer
    // unchecked. Ids must be unique: a second file with the same id would replace the first.
    allResearchables[ID] = item;
    if (item->startUnlocked) Complete(ID);
  }
}

std::string ResearchManager::GetIDForResearchable(const Researchable* item) {
  if (!item || item->inventoryItemUnlock || !item->roomCustomizationObjectUnlock) {
    Log::Error("No valid researchable passed in to GetIDForResearchable");
    return "";
  }
  const std::string path = Resources::PathOf(item->roomCustomizationObjectUnlock);
  // "Rooms/Beds/RedBed" gives "RedBed". Without a slash, rfind returns npos, adding 1 wraps to 0,
  // and the whole path is the id.
  return path.substr(path.rfind('/') + 1);
}

const Researchable* ResearchManager::GetResearchableForID(const std::string& ID) const {
  const auto found = allResearchables.find(ID);
  return found != allResearchables.end() ? found->second : nullptr;
}

void ResearchManager::Complete(const std::string& ID) {
  std::erase(remainingNaturalResearchIDs, ID);
  // Keeps the list free of duplicates, so unlocking something twice does no harm and it is listed
  // once.
  if (std::ranges::count(completedResearchIDs, ID) == 0) completedResearchIDs.push_back(ID);
}

void ResearchManager::UnlockSpecificResearch(const Researchable* newResearch) {
  const std::string ID = GetIDForResearchable(newResearch);
  if (!ID.empty()) Complete(ID);
}

const Researchable* ResearchManager::UnlockRandomResearch() {
  if (!DoesUnlockedResearchExist()) return nullptr;
  // A copy, because Complete erases this very element from the pool and the id is needed
  // afterwards.
  const std::string ID = ListUtil::GetRandomElement(remainingNaturalResearchIDs, object->world.random);
  Complete(ID);
  return GetResearchableForID(ID);
}

void ResearchManager::DebugUnlockAllResearch() {
  completedResearchIDs.clear();
  remainingNaturalResearchIDs.clear();
  for (const auto& [ID, item] : allResearchables)
    if (item->canBeUnlockedThroughCheats) Complete(ID);
}

std::vector<const RoomCustomizationObject*> ResearchManager::GetUnlockedRoomCustomizationObjectsOfType(
    CustomizationType type) const {
  std::vector<const RoomCustomizationObject*> unlocked;
  for (const std::string& ID : completedResearchIDs) {
    const Researchable* item = GetResearchableForID(ID);
    // Saved ids without a data file find nothing and are passed over.
    if (item && item->roomCustomizationObjectUnlock->objectType == type)
      unlocked.push_back(item->roomCustomizationObjectUnlock);
  }
  return unlocked;
}

SaveableResearchStatus ResearchManager::GetSaveableResearch() const {
  return {completedResearchIDs};
}

void ResearchManager::LoadSavedResearch(const SaveableResearchStatus* savedResearch) {
  completedResearchIDs = savedResearch ? savedResearch->completedResearchIDs : std::vector<std::string>();
  remainingNaturalResearchIDs.clear();
  for (const auto& [ID, item] : allResearchables) {
    // Comes before the pool check so that starting objects count as completed and stay out of the
    // pool, even when an older save lacks them.
    if (item->startUnlocked) Complete(ID);
    if (item->roomCustomizationObjectUnlock->canBeUnlocked && std::ranges::count(completedResearchIDs, ID) == 0)
      remainingNaturalResearchIDs.push_back(ID);
  }
}
