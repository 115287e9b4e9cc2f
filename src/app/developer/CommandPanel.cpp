/*
 * Shows a window with a line for commands, the answer to the last one and a list to choose from.
 * EachFrame toggles it, Draw runs from the listener on Panels while it is open, and Give hands the
 * line to GiveCommand. Open alone changes isOpen, which keeps the lock on the HUD in step with it.
 */
#include "app/developer/CommandPanel.h"

#include <imgui/imgui.h>

#include <stdexcept>

#include "app/developer/Commands.h"
#include "app/developer/ScriptText.h"
#include "core/registry/ObjectRegistration.h"
#include "engine/drawing/developer/Panels.h"
#include "engine/input/Input.h"
#include "player/hud/GUIManagerPens.h"

void CommandPanel::Created() {
  object->world.Get<Panels>().draw.Listen(this, [this] {
    if (isOpen) Draw();
  });
}

void CommandPanel::EachFrame() {
  if (object->world.Get<Input>().WasPressed(Key::Grave)) Open(!isOpen);
}

void CommandPanel::Open(bool open) {
  // Opening twice must not lock the HUD twice, and Removed may close what is closed already.
  if (std::exchange(isOpen, open) == open) return;
  if (open) {
    hud = GlobalIfAny<GUIManagerPens>();
    if (hud) hud->DisableBG(LockReason::COMMANDS);
  } else if (const auto locked = std::exchange(hud, nullptr)) {
    locked->EnableBG(LockReason::COMMANDS);
  }
}

void CommandPanel::Draw() {
  ImGui::SetNextWindowPos({20, 20}, ImGuiCond_FirstUseEver);
  ImGui::SetNextWindowSize({420, 480}, ImGuiCond_FirstUseEver);
  ImGui::Begin("Commands");
  if (ImGui::IsWindowAppearing()) ImGui::SetKeyboardFocusHere();
  ImGui::SetNextItemWidth(-1);
  if (ImGui::InputText("##line", line, sizeof line, ImGuiInputTextFlags_EnterReturnsTrue)) {
    Give();
    // Enter ends the editing, so the focus goes back to the item before this one, the text line.
    ImGui::SetKeyboardFocusHere(-1);
  }
  ImGui::TextWrapped("%s", answer.c_str());
  // A click puts the command's name and a space into the line, ready for its arguments.
  for (const std::string& use : AllCommands())
    if (ImGui::Selectable(use.c_str())) std::snprintf(line, sizeof line, "%s ", use.substr(0, use.find(' ')).c_str());
  ImGui::End();
}

void CommandPanel::Give() {
  answer = line;
  try {
    Words words(line);
    GiveCommand(object->world, words);
  } catch (const std::logic_error& mistake) {
    answer += ": " + std::string(mistake.what());
  }
}
