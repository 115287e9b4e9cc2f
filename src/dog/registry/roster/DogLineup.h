#pragma once
#include <optional>
#include <set>

#include "engine/scene/Signal.h"

/// The player's dogs that are at home, those in cocoons too, in the order in which they came, and the one of them that
/// is selected. The thumbnail bar shows it.
class DogLineup {
 public:
  /// The first one is selected.
  void Add(uint64_t dogID);
  /// The selection goes to the first of the others, unless the dog `comesBack` with a new body.
  void Remove(uint64_t dogID, bool comesBack);
  bool Has(uint64_t dogID) const;
  const std::vector<uint64_t>& IDs() const { return ids; }

  void Select(uint64_t dogID, bool fromDoubleClick);
  void Deselect();
  /// To the next dog (1) or the one before (-1), round and round. Nothing while no dog is selected.
  void StepSelection(int step);
  std::optional<uint64_t> Selected() const { return selectedID; }

  /// Whether the dog is ready for its cocoon; it need not be at home yet.
  void SetCocoonable(uint64_t dogID, bool isReady);
  bool IsCocoonable(uint64_t dogID) const { return cocoonableIDs.contains(dogID); }

  /// The id, and whether it was by a double click. Also when that dog was selected before.
  Signal<uint64_t, bool> selected;
  /// The id, and whether another dog was double-clicked.
  Signal<uint64_t, bool> deselected;

 private:
  std::vector<uint64_t> ids;
  std::optional<uint64_t> selectedID;
  std::set<uint64_t> cocoonableIDs;
};
