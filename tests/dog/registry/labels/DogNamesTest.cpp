#include "dog/registry/labels/DogNames.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/resources/Languages.h"

TEST(DogNames, AreThereInEveryLanguage) {
  Random random;
  const std::string before = Languages::Current();
  EXPECT_GE(Languages::Names().size(), 10u);
  for (const std::string& language : Languages::Names()) {
    Languages::SetCurrent(language);
    const std::vector<std::string> names = GetDogNames();
    EXPECT_EQ(std::set(names.begin(), names.end()).size(), 48u) << language;
    const std::string name = ChooseRandomDogName("", random);
    EXPECT_TRUE(std::ranges::count(names, name));
    for (int i = 0; i < 1000; ++i) EXPECT_NE(ChooseRandomDogName(name, random), name);
  }
  Languages::SetCurrent(before);
}
