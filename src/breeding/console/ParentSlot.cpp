#include "breeding/console/ParentSlot.h"

#include "dog/registry/labels/DogTraitRow.h"
#include "dog/registry/portraits/DogStage.h"
#include "dog/registry/roster/DogRegistration.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(ParentSlot)

SaveableDog* ParentSlot::Dog() const {
  return dogID ? Global<DogRegistration>()->GetSaveableDogFromID(*dogID) : nullptr;
}

void ParentSlot::SetDog(std::optional<uint64_t> newDogID) {
  dogID = newDogID;
  const SaveableDog* dog = Dog();
  if (dog) stage->Show(*dog);
  else stage->Clear();
  traits->UpdateTraits(dog && dog->brain ? dog->brain->personality : std::nullopt);
  dogName->object->Deactivate();  // so that it pops in anew
  dogName->text = dog ? dog->dogName : "";
  dogName->object->Activate();
}

void ParentSlot::ShowAsActive(bool isActive) {
  stage->object->Get<KitPiece>()->color = isActive ? selectedDogCircleColor : defaultDogCircleColor;
  selectButton->object->Activate(!isActive && !dogID);
  pickHint->Activate(isActive && !dogID);
  clearButton->object->Activate(dogID.has_value());
}
