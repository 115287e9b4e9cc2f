/*
 * Ties the preset knobs and the typed number to one machine. Both ways of choosing end in Apply,
 * which sets the machine, marks the matching knob and rewrites the field. SetGravMachineRef has to
 * come first, for it brings the machine and the listeners.
 */
#include "home/devices/GravityMachineGUIController.h"

#include <charconv>

#include "engine/canvas/InputField.h"
#include "home/devices/GravityMachine.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"

COMPONENT(GravityMachineGUIController)

void GravityMachineGUIController::SetGravMachineRef(Ref<GravityMachine> newRef) {
  machineRef = newRef;
  const Ref<ModalScreen> modal = object->Get<ModalScreen>();
  modal->closeWanted.Listen(this, [modal] { modal->Close(); });
  for (const Preset& preset : gravityValues) preset.knob->OnClick([this, gravMod = preset.gravMod] { Apply(gravMod); });
  Apply(machineRef->GetGravMod());
}

void GravityMachineGUIController::Apply(float gravMod) {
  if (machineRef) machineRef->SetGravMod(gravMod);
  // The floats are compared exactly, so a typed number without a preset leaves no knob selected.
  for (const Preset& preset : gravityValues) preset.knob->isSelected = preset.gravMod == gravMod;
  char digits[32];
  gravityInputField->SetSilently({digits, std::to_chars(digits, std::end(digits), gravMod).ptr});
}

void GravityMachineGUIController::OnManualGravEditEnd() {
  Apply(ParseGravMod(gravityInputField->Text()));
}

float GravityMachineGUIController::ParseGravMod(std::string_view typed) {
  while (typed.starts_with(' ') || typed.starts_with('+')) typed.remove_prefix(1);
  while (typed.ends_with(' ')) typed.remove_suffix(1);
  float value = 1;
  const auto [end, problem] = std::from_chars(typed.data(), typed.data() + typed.size(), value);
  // One leftover character spoils the whole text: "2x" gives 1, not 2.
  if (problem != std::errc() || end != typed.data() + typed.size() || !std::isfinite(value)) return 1;
  // 2.346 becomes 234.6, then 235, then 2.35.
  const float hundredths = std::nearbyint(std::clamp(value, GravityMachine::minGrav, GravityMachine::maxGrav) * 100);
  return hundredths == 0 ? 0 : hundredths / 100;  // never "-0"
}
