#pragma once
#include "engine/scene/Object.h"

enum class PlayToolMode { STANDARD, PLACE_DOG };

/// What the player has in hand while he plays at home. PLACE_DOG brings in one dog and is put away again at once.
class PlayTool : public Component {
 public:
  PlayToolMode GetCurrentMode() const { return currentPlayMode; }
  void SetMode(PlayToolMode newMode);

 private:
  PlayToolMode currentPlayMode = PlayToolMode::STANDARD;
  FIELDS(currentPlayMode)
};
