#pragma once
#include "engine/scene/Component.h"
#include "persistence/records/DogRecords.h"

// Stand-in: a placed object that keeps the core of a dead dog. The storage window calls it already.
class DogMemorial : public Component {
 public:
  SaveableDogCore dog;
  bool moveCoreToInventory = true;

  /// Puts the core into the inventory, if it is to go there.
  void OnRemovedFromRoom() {}
  /// The memorial leaves its room; a core that is not destroyed is put down beside it.
  void RemoveCore(bool /*destroyCore*/) {}

  // Its tag and its ring use these.
  std::string epitaph;
  void DisplayMemorialGUI() {}
  /// Whether the goal for ghosts is claimed and its own is neither out nor coming.
  bool CanSummonGhost() const { return false; }
  void SummonGhost() {}
};
