#include "dog/registry/bar/DogThumbnail.h"

#include "breeding/cocoon/CocoonController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/bar/DogThumbnailController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DogThumbnail)

void DogThumbnail::SetDog(uint64_t dogID, Ref<DogThumbnailController> controller) {
  associatedDogID = dogID;
  controllerRef = controller;
  KitPiece& portrait = *object->Get<KitPiece>();
  portrait.color = KitPiece::TintFor(dogID);
  portrait.OnClick([this] { ThumbnailClicked(); });
  enterCocoonButton->OnClick([this] { OnMutateButtonClicked(); });
  EachFrame();
}

void DogThumbnail::EachFrame() {
  const auto dogs = Global<DogRegistration>();
  const SaveableDog* record = dogs->GetSaveableDogFromID(associatedDogID);
  if (!record) return;
  KitPiece& portrait = *object->Get<KitPiece>();
  portrait.icon = dogs->GetDefaultThumbnailForDogID(associatedDogID);
  portrait.tipText = record->dogName;
  portrait.isSelected = dogs->GetSelectedDogID() == associatedDogID;
  enterCocoonButton->object->Activate(dogs->lineup.IsCocoonable(associatedDogID));

  const Ref<Object> dog = dogs->GetDogFromID(associatedDogID);
  const Ref<DoggyBrain> brain = dog ? dog->Get<DoggyBrain>() : nullptr;
  UpdateNeedIcons(brain ? brain->GetCurrentNeed(true) : Need::None);
}

static const char* IconForNeed(Need need) {
  switch (need) {
    case Need::Hunger: return "Icons/Food/Drumstick";
    case Need::Energy: return "Icons/Moon";
    case Need::Stress: return "Icons/Leaf";
    case Need::Boredom: return "Icons/Toys/Ball";
    case Need::Anger: return "Icons/Bolt";
    default: return "";
  }
}

void DogThumbnail::UpdateNeedIcons(Need need) {
  if (std::exchange(shownNeed, need) == need) return;
  needIcon->SetIcon(IconForNeed(need));
  needIcon->object->Activate(needIcon->icon != nullptr);
}

void DogThumbnail::ThumbnailClicked() {
  Global<DogRegistration>()->SelectDog(associatedDogID, false);
  const double now = object->world.clock.realNow;
  const bool isDouble = lastClickTime && now - *lastClickTime <= doubleClickWindow;
  lastClickTime = isDouble ? std::nullopt : std::optional(now);
  if (isDouble) controllerRef->FocusOnSelectedDog();
  else controllerRef->LookAtRoomOf(associatedDogID);
}

void DogThumbnail::OnMutateButtonClicked() {
  const auto dogs = Global<DogRegistration>();
  const Ref<Object> dog = dogs->GetDogFromID(associatedDogID);
  const auto cocooning = dog ? dog->Get<CocoonController>() : nullptr;
  if (cocooning && cocooning->EnterCocoon()) dogs->lineup.SetCocoonable(associatedDogID, false);
}
