#include "persistence/scenes/SceneManagerBase.h"

COMPONENT(SceneManagerBase)

void SceneManagerBase::SetGameMode() {
  const std::string& scene = object->world.SceneName();
  const auto Has = [&](const char* word) { return scene.find(word) != std::string::npos; };
  if (Has("title") || Has("home")) currentGameMode = GameMode::HOME;
  else if (Has("breeding")) currentGameMode = GameMode::BREEDING;
  else Log::Error("No valid scene found");
}
