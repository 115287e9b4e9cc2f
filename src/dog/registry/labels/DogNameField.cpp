/*
 * Edits a dog's name and writes it to the registration once it is confirmed. SetDogRef must come
 * first, as it sets the dog that the name goes to. Each change then plays a sound, masks the text
 * and decides whether the button can be used.
 */
#include "dog/registry/labels/DogNameField.h"

#include "dog/registry/labels/DogNames.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/canvas/InputField.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "persistence/settings/GlobalProperties.h"
#include "port/IllegalWordDetection.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DogNameField)

static size_t CharactersIn(const std::string& text) {
  // Counts UTF-8 characters by leaving out continuation bytes, which begin with the bits 10. An
  // "é" is two bytes but counts once.
  return std::ranges::count_if(text, [](char byte) { return (byte & 0xc0) != 0x80; });
}

void DogNameField::Created() {
  inputRef->characterLimit = GlobalProperties::dogNameCharLimit;
  doneButton->OnClick([this] { OnOkayButtonPressed(); });
  randomButton->OnClick([this] { RandomizeName(); });
  object->world.Get<Sound>().Play(openSound);
}

void DogNameField::SetDogRef(uint64_t dogID) {
  associatedDog = dogID;
  const SaveableDog* record = Global<DogRegistration>()->GetSaveableDogFromID(dogID);
  inputRef->SetSilently(record ? record->dogName : "");
  // Taken from the starting name, so that the first key already gets the right sound.
  previousLength = CharactersIn(inputRef->Text());
  doneButton->isUsable = inputRef->HasWords();
  AwaitTyping();
}

/// What is typed replaces the name, and Return settles it. Fingers have to ask for their keyboard, which would cover
/// half of the screen.
void DogNameField::AwaitTyping() {
  if (object->world.Get<Input>().IsPointerFinger()) return;
  inputRef->Select();
  inputRef->SelectAll();
}

void DogNameField::RandomizeName() {
  inputRef->Set(ChooseRandomDogName(inputRef->Text(), object->world.random));
  AwaitTyping();
}

void DogNameField::OnValueChanged() {
  const size_t length = CharactersIn(inputRef->Text());
  if (length != previousLength) object->world.Get<Sound>().Play(length > previousLength ? textInSound : textOutSound);
  previousLength = length;
  const std::string masked = IllegalWordDetection::Filter(inputRef->Text());
  // Written back only if something was masked, and silently, as this is itself the answer to a
  // change.
  if (masked != inputRef->Text()) inputRef->SetSilently(masked);
  doneButton->isUsable = inputRef->HasWords();
}

void DogNameField::OnOkayButtonPressed() {
  // Checked here as well as on the button, since Escape in the pop-up calls this directly.
  if (!inputRef->HasWords()) return;
  Global<DogRegistration>()->SetDogName(associatedDog, inputRef->Text());
  object->world.Get<Sound>().Play(closeSound);
  // Comes last, because the pop-up removes itself when it hears this.
  named();
}
