#pragma once
#include <deque>

#include "engine/scene/Template.h"

/// Prints lines below its object like a terminal: one at a time, each after its own delay. The oldest make way.
class ConsolePrinter : public Component {
 public:
  void WriteConsoleCommand(std::string commandString, float delay);

  void EachFrame() override;

 private:
  struct Line {
    std::string text;
    float delay;
  };
  Routine ConsoleWriteWithDelay(Line line);

  Template consoleCommandBlueprint;
  int visibleLines = 7;
  std::string textPrintoutSound = "breedingSelectionMenu_consoleText";
  FIELDS(consoleCommandBlueprint, visibleLines, textPrintoutSound)

  std::deque<Line> consoleQueue;
  Running currentConsoleRoutine;
};
