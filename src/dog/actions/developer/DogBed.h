#pragma once
#include "dog/actions/objects/InteractableBase.h"

/// Puts the dogs to sleep that are laid into it.
class DogBed : public InteractableBase {
 public:
  bool CanAddDog() const { return int(containedDogs.size()) < maximumDogs; }
  void AddDog(Ref<Object> dog);
  void RemoveDog(Ref<Object> dog);

 private:
  int maximumDogs = 1;
  FIELDS_AND(InteractableBase, maximumDogs)

  std::vector<uint64_t> containedDogs;
};
