#include "dog/genome/developer/dress/DogClothingController.h"
#include "dog/registry/roster/DogRegistration.h"

/// Puts its hat on the first dog.
class Wardrobe : public Component {
 public:
  void Dress() { Global<DogRegistration>()->GetAllDogs().at(0)->GetOrAdd<DogClothingController>()->WearHat(hat); }
  CALLS(Dress)

 private:
  const InventoryItem* hat = nullptr;
  FIELDS(hat)
};
COMPONENT(Wardrobe)
