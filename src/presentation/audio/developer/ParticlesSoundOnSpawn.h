#pragma once
#include "engine/scene/Component.h"

/// Plays a sound for each particle that comes into one of the trigger zones of the particles beside it.
class ParticlesSoundOnSpawn : public Component {
 public:
  void Created() override;

 private:
  std::string soundOnSpawn;
  FIELDS(soundOnSpawn)
};
