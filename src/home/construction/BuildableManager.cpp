/*
 * Fills one list from five resource folders when it is created, and answers searches by id, path
 * or category from that list. It holds pointers to the loaded assets, not copies.
 */
#include "home/construction/BuildableManager.h"

#include "presentation/terms/Terms.h"

COMPONENT(BuildableManager)

std::string BuildableObject::GetName() const {
  return TextOfTerm(nameKey.c_str());
}

std::string BuildableObject::GetDescription() const {
  return TextOfTerm(descKey.c_str());
}

void BuildableManager::Created() {
  for (const char* folder : {"Pens", "Pipes", "FloorObjects/Misc", "FloorObjects/Toys", "FloorObjects/Utility"})
    LoadObjectPath(basePath + folder);
}

void BuildableManager::LoadObjectPath(const std::string& path) {
  for (const BuildableObject* asset : Resources::LoadAll<BuildableObject>(path)) {
    // An id may occur only once in the whole catalogue, across folders. A clash ends the loading
    // of this folder: of the ids 1, 2, 2, 3 the first two entries are kept, and the entry with 3
    // is not reached.
    if (const BuildableObject* known = GetObjectForID(asset->ID))
      return Log::Error("ID Clash for Build object: " + GetPathForObject(asset) + " and " + GetPathForObject(known));
    all.push_back(asset);
  }
}

const BuildableObject* BuildableManager::GetObjectForID(uint64_t ID) const {
  // Gives null for an unknown id, which is how LoadObjectPath knows that an id is free.
  const auto found = std::ranges::find(all, ID, &BuildableObject::ID);
  return found != all.end() ? *found : nullptr;
}

const BuildableObject* BuildableManager::GetObjectForPath(const std::string& path) const {
  // The path is not stored but asked for anew for each asset compared.
  const auto found = std::ranges::find(all, path, &GetPathForObject);
  return found != all.end() ? *found : nullptr;
}

std::vector<uint64_t> BuildableManager::GetAllBuildableObjectsForCategory(BuildCategory category) const {
  std::vector<uint64_t> IDs;
  for (const BuildableObject* asset : GetAllObjectDataForCategory(category)) IDs.push_back(asset->ID);
  std::ranges::sort(IDs);
  return IDs;
}

std::vector<const BuildableObject*> BuildableManager::GetAllObjectDataForCategory(BuildCategory category) const {
  // Works on a copy of the list, so the catalogue stays whole and the order of loading is kept.
  std::vector<const BuildableObject*> found = all;
  std::erase_if(found, [&](const BuildableObject* asset) { return asset->buildCategory != category; });
  return found;
}
