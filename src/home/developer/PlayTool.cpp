/*
 * Switches the play mode; picking the current one again does nothing, not even for PLACE_DOG.
 */
#include "home/developer/PlayTool.h"

#include "home/DogHome.h"

COMPONENT(PlayTool)

void PlayTool::SetMode(PlayToolMode newMode) {
  if (std::exchange(currentPlayMode, newMode) == newMode || newMode != PlayToolMode::PLACE_DOG) return;
  Global<DogHome>()->TrySpawnDog();
  SetMode(PlayToolMode::STANDARD);
}
