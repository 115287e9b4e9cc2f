/*
 * Offers the done button just while the field holds text, and sends that text through the signal
 * when the button is clicked. The field's length limit comes from the global properties.
 */
#include "progression/tutorial/developer/TutorialNameInput.h"

#include "dog/registry/labels/DogNames.h"
#include "engine/canvas/InputField.h"
#include "engine/scene/Scene.h"
#include "persistence/settings/GlobalProperties.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(TutorialNameInput)

void TutorialNameInput::Created() {
  inputRef->characterLimit = GlobalProperties::dogNameCharLimit;
  // Holds until the first EachFrame has looked at the field.
  doneButton->isUsable = false;
  doneButton->OnClick([this] { named(inputRef->Text()); });
}

void TutorialNameInput::EachFrame() {
  doneButton->isUsable = !inputRef->Text().empty();
}

void TutorialNameInput::RandomizeName() {
  inputRef->Set(ChooseRandomDogName(inputRef->Text(), object->world.random));
}
