#pragma once
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class InputField;
class KitPiece;

/// Where the player types a dog's name, with a knob that suggests one and a button that gives it to the dog. Banned
/// words are masked as they are typed, and no dog gets an empty name.
class DogNameField : public Component {
 public:
  /// Begins with the name that the dog has.
  void SetDogRef(uint64_t dogID);
  Signal<> named;
  void OnOkayButtonPressed();

  void Created() override;

 private:
  void AwaitTyping();
  void RandomizeName();
  void OnValueChanged();

  Ref<InputField> inputRef;
  Ref<KitPiece> doneButton, randomButton;
  std::string openSound = "naming_popup", closeSound = "naming_confirm";
  std::string textInSound = "mainMenu_characterIn", textOutSound = "mainMenu_characterErased";
  FIELDS(inputRef, doneButton, randomButton, openSound, closeSound, textInSound, textOutSound)
  CALLS(OnValueChanged, OnOkayButtonPressed)

  uint64_t associatedDog = 0;
  size_t previousLength = 0;  // in characters
};
