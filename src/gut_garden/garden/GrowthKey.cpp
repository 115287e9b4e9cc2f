#include "gut_garden/garden/GrowthKey.h"

#include "core/cheats/CheatEngine.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"

bool IsGrowthKeyHeld([[maybe_unused]] World& world) {
#ifdef DEVELOPER
  const Input& input = world.Get<Input>();
  return input.IsDown(Key::S) && !input.IsTyping() && CheatEngine::cheatRef && !CheatEngine::cheatRef->publicBuild;
#else
  return false;
#endif
}
