#pragma once
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class InputField;
class KitPiece;

/// A small panel that asks for a dog's name, and takes no empty one.
class TutorialNameInput : public Component {
 public:
  Signal<std::string> named;
  void RandomizeName();
  CALLS(RandomizeName)

  void Created() override;
  void EachFrame() override;

 private:
  Ref<InputField> inputRef;
  Ref<KitPiece> doneButton;
  FIELDS(inputRef, doneButton)
};
