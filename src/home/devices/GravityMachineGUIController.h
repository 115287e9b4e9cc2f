#pragma once
#include "engine/scene/Template.h"

class GravityMachine;
class InputField;
class KitPiece;

/// The card of a gravity machine: six planets and a number. What is chosen holds at once.
class GravityMachineGUIController : public Component {
 public:
  void SetGravMachineRef(Ref<GravityMachine> newRef);
  void OnManualGravEditEnd();
  CALLS(OnManualGravEditEnd)

  /// Within the machine's range, to hundredths. What is no number counts as 1.
  static float ParseGravMod(std::string_view typed);

 private:
  void Apply(float gravMod);

  struct Preset {
    Ref<KitPiece> knob;
    float gravMod = 1;
    FIELDS(knob, gravMod)
  };
  std::vector<Preset> gravityValues;
  Ref<InputField> gravityInputField;
  FIELDS(gravityValues, gravityInputField)

  Ref<GravityMachine> machineRef;
};
