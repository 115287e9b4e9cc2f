#pragma once
#include <string>

#include "engine/resources/Resources.h"

/// A species of gut flora.
struct GutFloraResource {
  std::string gutFloraName;
  std::string floraNameLocalized;  // the term that names it to players
  FIELDS(gutFloraName, floraNameLocalized)
};
