/*
 * Passes the text of the field on to the card and reacts to each change, first with a sound and
 * then with the filter for words.
 */
#include "persistence/slots/NameInput.h"

#include "engine/canvas/InputField.h"
#include "engine/sound/Sound.h"
#include "engine/text/Characters.h"
#include "port/IllegalWordDetection.h"

COMPONENT(NameInput)

const std::string& NameInput::GetInputString() const {
  return inputRef->Text();
}

bool NameInput::IsStringValid() const {
  return inputRef->HasWords();
}

void NameInput::Lock() {
  inputRef->isInteractable = false;
}

void NameInput::Unlock() {
  inputRef->isInteractable = true;
  inputRef->Select();
}

void NameInput::OnValueChanged() {
  const size_t length = CountCharacters(inputRef->Text());
  // Going from 3 to 4 characters plays textInSound, from 4 to 3 textOutSound. Swapping one
  // character for another stays silent.
  if (length != previousLength) object->world.Get<Sound>().Play(length > previousLength ? textInSound : textOutSound);
  previousLength = length;
  const std::string filtered = IllegalWordDetection::Filter(inputRef->Text());
  if (filtered != inputRef->Text()) inputRef->SetSilently(filtered);
}
