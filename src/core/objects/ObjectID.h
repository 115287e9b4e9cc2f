#pragma once
#include "engine/scene/Object.h"

struct InventoryItem;

/// The id of an object that moves freely. It is given once and stays.
class ObjectID : public Component {
 public:
  const InventoryItem* item = nullptr;  // what the object becomes in the inventory

  /// Enters the object into the registry. An id that another object has already is replaced by a new one.
  void SetUID(uint64_t newID);
  /// 0, with an error, when there is none. 0 is a valid id too.
  uint64_t GetUID() const;
  bool HasUID() const { return UID.has_value(); }

  void Removed() override;

 private:
  std::optional<uint64_t> UID;
};

/// The id of an object on a room's floor grid. Whoever places it gives it out.
class PlacedObjectID : public Component {
 public:
  void SetUID(uint64_t newID);
  uint64_t GetUID() const;

  /// The address of the object's entry in the catalogue.
  void SetResourceString(const std::string& path) { resourceString = path; }
  const std::string& GetResourceString() const { return resourceString; }

 private:
  std::string resourceString;
  std::optional<uint64_t> UID;
};
