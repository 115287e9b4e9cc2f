#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Component.h"

/// What the player has researched. There is nothing to research yet.
class ResearchManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::RESEARCH_MANAGER;

  void DebugUnlockAllResearch() {}
};
