// tool_MakeStartingLayout: turns the recipe of the home that a new game begins with into the save file that ships.
#include <fstream>
#include <iostream>
#include <iterator>

#include "engine/resources/Data.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/records/SaveFile.h"

int main() {
  const std::string recipePath = "art/home/StartingLayout.json", madePath = "data/home/StartingLayout.dat";
  std::ifstream recipe(recipePath);
  const SaveFile layout = FromJson<SaveFile>(std::string(std::istreambuf_iterator(recipe), {}), recipePath);
  if (!layout.mainData || !layout.mainData->dogPenHome) {
    std::cerr << "There is no home in " << recipePath << ".\n";
    return 1;
  }
  std::ofstream made(madePath, std::ios::binary);
  return (made << ToBinary(layout) << std::flush) ? 0 : 1;
}
