#pragma once
#include "engine/scene/Object.h"
#include "persistence/records/WorldRecords.h"

/// Stands for a dog while that grows one stage older. So far it only keeps its state.
class Cocoon : public Component {
 public:
  bool hatched = false;
  bool hasRequestedHatchling = false;
  uint64_t associatedDogID = 0;
  Ref<Object> hangsFrom;  // the object that its string is tied to

  /// Lets go of it and tells the object links.
  void Disattach();

  SaveableCocoon Save() const;
  void Load(const SaveableCocoon& record);

  // Stand-in: the petting hand calls these.
  void ShowPettingGUI() {}
  void HidePettingGUI() {}
  void UpdatePettingTimer(float /*seconds*/) {}

 private:
  SaveableCocoon state;
};
