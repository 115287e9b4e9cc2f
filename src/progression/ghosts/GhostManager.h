#pragma once
#include "core/registry/Global.h"

// Stand-in: the ghosts of memorialized dogs. So far none comes by itself.
class GhostManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::GHOST_MANAGER;

  std::vector<uint64_t> activeMemorialIDs;  // of placed objects

  /// Makes room for a living dog.
  void DespawnOldestGhost();
  /// The player sends this one away.
  void BanishGhost(Ref<Object> ghost);
  void DeIndexGhostIfFound(uint64_t /*ghostID*/) {}
  void UpdateGhostCollisionsForNewDog(Ref<Object> /*dog*/) {}
};
