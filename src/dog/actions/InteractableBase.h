#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Something that dogs can do something with.
class InteractableBase : public Component {
 public:
  bool applyRegisteredComponentsToChildren = false;
  std::vector<uint64_t> usingDogs;
  FIELDS(applyRegisteredComponentsToChildren)

  /// Kinds of interactables finish their set-up here, when the registry has added its components.
  virtual void OnRegisteredComponentsAdded() {}

  bool IsObjectInUseByAnotherDog(uint64_t dogID) const {
    return usingDogs.size() > 1 || (usingDogs.size() == 1 && usingDogs[0] != dogID);
  }
};
