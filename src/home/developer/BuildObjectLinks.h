#pragma once
#include "engine/scene/Object.h"

/// To what a room or pipe belongs and what belongs to it, by their ids.
class BuildObjectLinks : public Component {
 public:
  std::optional<uint64_t> parentObject;
  std::vector<uint64_t> childObjects;
  FIELDS(parentObject, childObjects)

  /// None when it has none, or that is not built any more.
  Ref<Object> GetParentObject() const;
  std::vector<Ref<Object>> GetChildObjects() const;
};
