#pragma once
#include "engine/scene/Component.h"

/// What the player has researched. There is nothing to research yet.
class ResearchManager : public Component {
 public:
  void DebugUnlockAllResearch() {}
};
