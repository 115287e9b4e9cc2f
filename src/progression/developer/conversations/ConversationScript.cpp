/*
 * Splits a script into its lines; a file that can't be read gives none.
 */
#include "progression/developer/conversations/ConversationScript.h"

#include <sstream>

#include "engine/resources/Resources.h"

std::vector<std::string> ReadConversation(const std::string& path) {
  std::istringstream file(Resources::ReadFile(path + ".txt").value_or(""));
  std::vector<std::string> lines;
  for (std::string line; std::getline(file, line);) {
    // Comes first, so that a line of just \r counts as empty.
    std::erase(line, '\r');
    if (!line.empty()) lines.push_back(line);
  }
  return lines;
}
