/*
 * Runs the naming pop-up: the field edits the name while the stage shows the dog. When the field
 * reports the name as given, the dog's indicator is enabled and the pop-up removed, which in turn
 * tells a running tutorial.
 */
#include "dog/registry/labels/DogNameInput.h"

#include "dog/registry/labels/DogIndicatorController.h"
#include "dog/registry/labels/DogNameField.h"
#include "dog/registry/portraits/DogStage.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/sound/Sound.h"
#include "presentation/kit/ModalScreen.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(DogNameInput)

Ref<DogNameInput> DogNameInput::Open(World& world, uint64_t dogID) {
  const Ref<DogNameInput> popup = world.Make(Template("screens/dogs/Naming"))->Get<DogNameInput>();
  popup->SetDogRef(dogID);
  return popup;
}

void DogNameInput::Created() {
  // The stamp comes a quarter of a second after the dog, and its sound another quarter later.
  stage->dogArrived.Listen(this, [this] { CallIn(0.25f, [this] { StampIt(); }); });
  object->Get<ModalScreen>()->escapePressed.Listen(this, [this] { nameField->OnOkayButtonPressed(); });
}

void DogNameInput::SetDogRef(uint64_t dogID) {
  const auto dogs = Global<DogRegistration>();
  nameField->SetDogRef(dogID);
  if (const SaveableDog* record = dogs->GetSaveableDogFromID(dogID)) stage->Show(*record);
  nameField->named.Listen(this, [=, this] {
    // The dog may have a record but no body in the world, and then there is no indicator to
    // enable.
    if (const Ref<Object> dog = dogs->GetDogFromID(dogID)) dog->Get<DogIndicatorController>()->EnableEntireIndicator();
    object->Remove();
  });
}

void DogNameInput::StampIt() {
  stamp->Activate();
  object->world.Get<Sound>().Play(stampSound, {.delay = 0.25f});
}

void DogNameInput::Removed() {
  // A pop-up that goes because the world is ending does not count as a dog named.
  if (object->world.CurrentEnding() != Ending::None) return;
  if (TutorialController::IsTutorialActive()) TutorialController::OnDogNamed();
}
