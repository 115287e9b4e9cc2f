#include "breeding/console/ConsolePrinter.h"

#include "breeding/console/BreedingConsoleCommand.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"

COMPONENT(BreedingConsoleCommand)
COMPONENT(ConsolePrinter)

void ConsolePrinter::WriteConsoleCommand(std::string commandString, float delay) {
  consoleQueue.push_back({std::move(commandString), delay});
}

void ConsolePrinter::EachFrame() {
  if (currentConsoleRoutine || consoleQueue.empty()) return;
  currentConsoleRoutine = Run(ConsoleWriteWithDelay(consoleQueue.front()));
  consoleQueue.pop_front();
}

Routine ConsolePrinter::ConsoleWriteWithDelay(Line line) {
  co_await Seconds(line.delay);
  if (int(object->ChildCount()) >= visibleLines) object->Child(0)->RemoveNow();
  object->world.Make(consoleCommandBlueprint, {}, object)->Get<BreedingConsoleCommand>()->SetText(line.text);
  object->world.Get<Sound>().Play(textPrintoutSound);
}
