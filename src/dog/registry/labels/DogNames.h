#pragma once
#include <string>
#include <vector>

#include "engine/base/Random.h"

/// The names that new dogs can get, in the player's language.
std::vector<std::string> GetDogNames();

/// One of them; another than `nameToIgnore` where chance allows it.
std::string ChooseRandomDogName(const std::string& nameToIgnore, Random& random);
