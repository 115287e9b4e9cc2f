#pragma once
#include "core/registry/Global.h"
#include "engine/scene/World.h"

/// Leads from one scene to the next. The curtain in front of it is still missing.
class SceneTransition : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::SCENE_TRANSITION;

  bool isTransitioning = false;  // from the moment that this scene is going to be left
  bool allDogsLoaded = false;

  void TransitionToScene(const std::string& sceneName);
  void OnAllDogsLoaded(bool /*loadingFromMainMenu*/) { allDogsLoaded = true; }
};
