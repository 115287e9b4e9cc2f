#pragma once
#include "engine/scene/Scene.h"

/// Plays wherever it is carried.
class Radio : public Component {
 public:
  std::string sound;
  FIELDS(sound)

  void Begin() override;
};
