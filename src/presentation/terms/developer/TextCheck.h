#pragma once
#include <string>
#include <vector>

class World;

/// What is wrong with a language's texts, one sentence each: missing or unknown keys, placeholders that differ from the
/// English ones in number, letters that no font has.
std::vector<std::string> CheckTexts(World& world, const std::string& language);
