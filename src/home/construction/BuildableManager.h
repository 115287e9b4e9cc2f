#pragma once
#include "core/registry/Global.h"
#include "home/construction/BuildableObject.h"

/// The catalogue of all that can be built.
class BuildableManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::BUILDABLE_MANAGER;

  std::string basePath = "BuildObjects/";
  FIELDS(basePath)

  const BuildableObject* GetObjectForID(uint64_t ID) const;
  /// Looks only through the catalogue, so that a path from a record can name nothing else.
  const BuildableObject* GetObjectForPath(const std::string& path) const;
  static std::string GetPathForObject(const BuildableObject* asset) { return Resources::PathOf(asset); }

  /// Their ids, the lowest first.
  std::vector<uint64_t> GetAllBuildableObjectsForCategory(BuildCategory category) const;
  /// In the order in which they were loaded.
  std::vector<const BuildableObject*> GetAllObjectDataForCategory(BuildCategory category) const;

  void Created() override;

 private:
  void LoadObjectPath(const std::string& path);

  std::vector<const BuildableObject*> all;
};
