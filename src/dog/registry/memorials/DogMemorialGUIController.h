#pragma once
#include "engine/scene/Object.h"

class DogMemorial;
class DogStage;
class InputField;
class KitPiece;

/// A memorial's window: the dog as it was, to be turned and zoomed, and its epitaph, to be rewritten. The memorial
/// keeps both as they are left.
class DogMemorialGUIController : public Component {
 public:
  void SetInfo(Ref<DogMemorial> memorial);
  void CloseGUI();
  void OnEndEditEpitaph();
  CALLS(CloseGUI, OnEndEditEpitaph)

  void Created() override;

 private:
  Ref<DogStage> stage;
  Ref<InputField> epitaphInputField;
  Ref<KitPiece> doneButton;
  FIELDS(stage, epitaphInputField, doneButton)

  Ref<DogMemorial> memorialRef;
};
