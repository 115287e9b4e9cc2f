#pragma once
#include "engine/scene/Component.h"
#include "persistence/records/Enumerations.h"

/// Knows what kind of scene this is.
class SceneManagerBase : public Component {
 public:
  GameMode currentGameMode = GameMode::HOME;
  FIELDS(currentGameMode)

  /// By the scene's name. The title counts as home.
  void SetGameMode();
  void Created() override { SetGameMode(); }
};
