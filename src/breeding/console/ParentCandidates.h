#pragma once
#include <set>

#include "dog/registry/storage/StorageEntry.h"

/// Which of the player's dogs the breeding console lists, and which of them may be parents.
struct ParentCandidates {
  std::set<DogLabelType> activeTabTypes;  // with none, every label passes

  /// The term that tells why the dog cannot be a parent; null when it can.
  static const char* Obstacle(const SaveableDog& dog);
  /// Those that can come first. The chosen ones are there whatever the filters say.
  std::vector<StorageEntry> List(std::optional<uint64_t> chosenA, std::optional<uint64_t> chosenB) const;
};
