#include "dog/mind/decision/DogAI.h"

#include "core/cheats/CheatEngine.h"

COMPONENT(DogAI)

void DogAI::SetEnabled(bool enabledVal, bool /*fromCheat*/) {
  AIEnabled = enabledVal && (!CheatEngine::cheatRef || CheatEngine::cheatRef->AIEnabled);
}

void DogAI::OnStrongCollision(Ref<Object> /*collidingObject*/) {}
