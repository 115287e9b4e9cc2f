/*
 * Collects the translated names by numbered keys and draws one at random.
 */
#include "dog/registry/labels/DogNames.h"

#include "engine/resources/Languages.h"

std::vector<std::string> GetDogNames() {
  std::vector<std::string> names;
  for (int number = 10; number <= 490; number += 10) {
    if (number == 110) continue;  // a name that no dog gets by chance
    const std::string digits = std::to_string(number);
    // Numbers are padded to four digits, so 10 asks for NAME_0010. Keys without a text are left
    // out.
    const auto name = Languages::Text("DogNames/NAME_" + std::string(4 - digits.size(), '0') + digits);
    if (name) names.push_back(*name);
  }
  return names;
}

std::string ChooseRandomDogName(const std::string& nameToIgnore, Random& random) {
  const std::vector<std::string> names = GetDogNames();
  if (names.empty()) return "Dog";
  const auto Draw = [&] { return names[random.Whole(0, int(names.size()))]; };
  std::string name = Draw();
  // Five more draws at most, as a list with a single name would otherwise never end.
  for (int again = 0; again < 5 && name == nameToIgnore; ++again) name = Draw();
  return name;
}
