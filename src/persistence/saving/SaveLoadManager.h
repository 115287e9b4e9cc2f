#pragma once
#include <functional>
#include <optional>

#include "persistence/records/SaveFile.h"

class ObjectRegistration;

/// Saves and loads the game of one scene. Save slots are not read yet: a scene begins without saved data.
class SaveLoadManager {
 public:
  using SaveFinishedCallback = std::function<void(bool success)>;

  explicit SaveLoadManager(ObjectRegistration& registry) : registry(registry) {}

  std::optional<PlayerData> playerData;  // of the active slot

  /// Reads the active slot. It always calls back, since a curtain waits for it.
  void LoadData(SaveFinishedCallback callback);

  /// Puts what was read into the scene; the world's objects only when asked to.
  void LoadNonDependentData(bool loadPenData);

 private:
  ObjectRegistration& registry;
};
