#pragma once
#include <string>
#include <vector>

/// The lines of a text file, by its resource path. Empty ones are left out.
std::vector<std::string> ReadConversation(const std::string& path);
