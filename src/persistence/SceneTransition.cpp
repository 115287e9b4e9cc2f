/*
 * Marks the transition as running before the world is asked for the new scene.
 */
#include "persistence/SceneTransition.h"

#include "persistence/ActiveSaveFile.h"

COMPONENT(ActiveSaveFile)
COMPONENT(SceneTransition)

void SceneTransition::TransitionToScene(const std::string& sceneName) {
  isTransitioning = true;
  object->world.LoadScene(sceneName);
}
