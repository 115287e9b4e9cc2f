#pragma once
#include "engine/base/Log.h"
#include "engine/scene/Object.h"

/// The id of a built room or pipe, and what it was built from.
class BuildObjectInfo : public Component {
 public:
  std::optional<uint64_t> UID;
  std::string resourceString;  // the path of its entry in the catalogue
  bool ghosted = false;        // the hand reaches through it
  FIELDS(UID, resourceString, ghosted)

  void SetUID(uint64_t newID) {
    if (UID) return Log::Error("Object: " + object->name + " already has a UID. Cannot assign it a second time.");
    UID = newID;
  }
  uint64_t GetUID() const {
    if (!UID) Log::Error("Object: " + object->name + " does not have a UID. Cannot view it.");
    return UID.value_or(0);
  }
  bool CanHighlight() const { return !ghosted; }
};
