#include "player/hud/developer/cards/FeatDisplay.h"

#include "dog/mind/brain/DogFeatController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(FeatDisplay)

void FeatDisplay::DisplayFeat(const FeatStruct& newFeat) {
  const auto dogs = Global<DogRegistration>();
  const SaveableDog* owner = newFeat.featOwnerUID ? dogs->GetSaveableDogFromID(*newFeat.featOwnerUID) : nullptr;
  object->Activate();
  featText->text = newFeat.featText;
  dogNameText->text = owner ? owner->dogName : "";
  dogIconImageHolder->icon = owner ? dogs->GetDefaultThumbnailForDogID(owner->dogID) : nullptr;
}
