// Lists what is missing or wrong in the texts of all languages: tool_CheckTexts
#include <cstdio>

#include "engine/resources/Languages.h"
#include "engine/scene/World.h"
#include "presentation/terms/developer/TextCheck.h"

int main() {
  World world;
  bool isGood = true;
  for (const std::string& language : Languages::Names()) {
    const std::vector<std::string> faults = CheckTexts(world, language);
    std::printf("%s: %zu faults\n", language.c_str(), faults.size());
    for (const std::string& fault : faults) std::printf("  %s\n", fault.c_str());
    isGood &= faults.empty();
  }
  return isGood ? 0 : 1;
}
