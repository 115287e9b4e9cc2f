#pragma once
#include "engine/scene/Ref.h"
#include "persistence/records/DogRecords.h"

class DogCore;
class DogMemorial;

/// What one box of a list stands for: a dog, or what is left of one. Exactly one of the four is set.
struct StorageEntry {
  std::optional<uint64_t> dogID = {};
  SaveableDogCore* heldCore = nullptr;  // in the inventory; good until that changes
  Ref<DogCore> coreObject = {};
  Ref<DogMemorial> memorial = {};

  bool operator==(const StorageEntry&) const = default;

  /// The one that it has; the other is null.
  SaveableDog* Dog() const;
  SaveableDogCore* Core() const;

  std::string Name() const;
  /// A favourite of old has a star.
  DogLabelType Label() const;
  /// Cocoon, core or memorial; none for a dog that is about.
  DogLabelType Kind() const;
};

/// The path of a label's picture; empty for none.
std::string IconForLabel(DogLabelType label);
