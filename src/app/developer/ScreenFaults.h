#pragma once
#include <string>

class World;

/// What a player would find wrong with the texts in the window as it is: cut, tiny, out of sight, or keys that no
/// language translates. One sentence each, and nothing when all is well.
std::string ScreenFaults(World& world);
