#include "breeding/cocoon/CocoonIndicator.h"

#include "dog/registry/roster/DogRegistration.h"
#include "engine/text/TextLabel.h"

COMPONENT(CocoonIndicator)

void CocoonIndicator::EachFrame() {
  const auto dogs = Global<DogRegistration>();
  const SaveableDog* record = dogs->GetSaveableDogFromID(dogID);
  dogNameText->object->Activate(bool(record));
  if (record) dogNameText->text = record->dogName;
  dogNameText->color = dogs->GetSelectedDogID() == dogID ? selectedDogNameColor : defaultDogNameColor;
}
