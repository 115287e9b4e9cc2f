#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Component.h"
#include "persistence/scenes/GameMode.h"

/// Knows what kind of scene this is.
class SceneManagerBase : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::SCENE_MANAGER;

  GameMode currentGameMode = GameMode::HOME;
  FIELDS(currentGameMode)

  /// By the scene's name. The title counts as home.
  void SetGameMode();
  void Created() override { SetGameMode(); }
};
