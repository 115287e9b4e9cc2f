#pragma once
#include "engine/base/Log.h"
#include "engine/scene/Object.h"

/// The id of a built room or pipe.
class BuildObjectInfo : public Component {
 public:
  std::optional<uint64_t> UID;
  FIELDS(UID)

  uint64_t GetUID() const {
    if (!UID) Log::Error("Object: " + object->name + " does not have a UID. Cannot view it.");
    return UID.value_or(0);
  }
};
