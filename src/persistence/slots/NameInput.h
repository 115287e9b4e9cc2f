#pragma once
#include "engine/scene/Object.h"

class InputField;

/// The field for the name of a new game. It clicks as the player types, and turns banned words to stars.
class NameInput : public Component {
 public:
  const std::string& GetInputString() const;
  bool IsStringValid() const;

  void Lock();
  /// Also ready for typing.
  void Unlock();

  void OnValueChanged();
  CALLS(OnValueChanged)

 private:
  Ref<InputField> inputRef;
  std::string textInSound = "mainMenu_characterIn", textOutSound = "mainMenu_characterErased";
  FIELDS(inputRef, textInSound, textOutSound)

  size_t previousLength = 0;
};
