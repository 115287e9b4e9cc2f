#pragma once
#include <set>

#include "dog/registry/storage/StorageEntry.h"

struct InventoryItem;

enum class HeaderType { DOGS, CORES };

/// The rules of the storage: which dogs and cores are at home and which are put away, and moving them between the two.
class DogStorage {
 public:
  HeaderType currentHeaderType = HeaderType::DOGS;
  std::set<DogLabelType> activeTabTypes;  // the filters that are on; with none, all is listed

  /// Dogs in the order of the thumbnail bar, then those on their way; or memorials, then cores that lie about.
  std::vector<StorageEntry> AtHome() const;
  /// What was put away last comes first.
  std::vector<StorageEntry> Stored() const;

  // --- For what is at home. Those that answer say whether they did anything.

  static bool CanStore(const StorageEntry& entry);
  static bool Store(const StorageEntry& entry);

  // --- for what is stored

  /// Of dogs. Ghosts make room for them.
  static bool IsHouseFull();
  static bool CanBringOut(const StorageEntry& entry);
  /// Into the room that the player looks at.
  static bool BringOut(const StorageEntry& entry);

  // --- for both

  /// A dog is released, a ghost banished, a core destroyed.
  static void LetGo(const StorageEntry& entry);
  static void SetLabel(const StorageEntry& entry, DogLabelType label);

 private:
  bool AnyIsOn(std::initializer_list<DogLabelType> types) const;
  bool FiltersByLabel() const;
};
