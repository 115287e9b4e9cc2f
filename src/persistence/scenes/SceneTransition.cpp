#include "persistence/scenes/SceneTransition.h"

#include "persistence/saving/ActiveSaveFile.h"

COMPONENT(ActiveSaveFile)
COMPONENT(SceneTransition)

void SceneTransition::TransitionToScene(const std::string& sceneName) {
  isTransitioning = true;
  object->world.LoadScene(sceneName);
}
