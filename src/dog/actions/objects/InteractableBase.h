#pragma once
#include <vector>

#include "engine/scene/Object.h"

/// Something that dogs can do something with.
class InteractableBase : public Component {
 public:
  bool applyRegisteredComponentsToChildren = false;
  std::vector<uint64_t> usingDogs;
  FIELDS(applyRegisteredComponentsToChildren)

  // --- where dogs go to use it: the object's middle, unless a kind has a place of its own

  virtual bool HasCustomInteractionPoint() const { return false; }
  virtual Vector3 GetInteractionPoint() const;
  virtual Ref<Object> GetInteractionPointTransform() const { return nullptr; }

  /// Kinds of interactables finish their set-up here, when the registry has added its components.
  virtual void OnRegisteredComponentsAdded() {}

  bool IsObjectInUseByAnotherDog(uint64_t dogID) const {
    return usingDogs.size() > 1 || (usingDogs.size() == 1 && usingDogs[0] != dogID);
  }

  // --- which dogs look at it

  /// What a dog that looks at it turns its head to.
  virtual Ref<Object> GetFocusTransform();
  void AddFocusingDog(uint64_t newFocusDog);
  void RemoveFocusingDog(uint64_t focusDog) { std::erase(currentFocusingDogs, focusDog); }
  const std::vector<uint64_t>& GetFocusList() const { return currentFocusingDogs; }

 private:
  std::vector<uint64_t> currentFocusingDogs;
};
