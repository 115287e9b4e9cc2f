#pragma once
#include "engine/scene/Component.h"

class GUIManagerPens;

/// A line for commands, opened and closed with the Grave key, and what there is to ask for. The game's own keys rest
/// meanwhile.
class CommandPanel : public Component {
 public:
  void Created() override;
  void EachFrame() override;
  void Removed() override { Open(false); }

 private:
  void Open(bool open);
  void Draw();
  void Give();

  bool isOpen = false;
  Ref<GUIManagerPens> hud;  // while it is locked
  char line[200] = "";
  std::string answer;
};
