#pragma once
#include "engine/scene/Template.h"
#include "engine/text/TextLabel.h"

/// One line that the breeding console has printed.
class BreedingConsoleCommand : public Component {
 public:
  void SetText(const std::string& command) { consoleText->text = command; }

 private:
  Ref<TextLabel> consoleText;
  FIELDS(consoleText)
};
