#pragma once
#include "engine/scene/Component.h"

/// Names the save slot that is being played. It lives on while scenes come and go.
class ActiveSaveFile : public Component {
 public:
  std::string activeSaveFile;  // none when empty
  FIELDS(activeSaveFile)
};
