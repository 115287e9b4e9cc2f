#include <gmock/gmock.h>

#include "engine/base/Geometry.h"
#include "engine/resources/Data.h"

enum class Mood { ALL = -1, CALM, ANGRY, Happy = 7 };

struct Stage {
  int number = 1;
  std::optional<std::string> label;
  FIELDS(number, label)
};
struct SaveableThing {
  uint64_t id = 0;
  Mood mood = Mood::CALM;
  FIELDS(id, mood)
};
struct SaveablePlant : SaveableThing {
  float growth = 0.1f;
  std::vector<Stage> stages;
  Vector3 position;
  FIELDS_AND(SaveableThing, growth, stages, position)
};

TEST(Records, KeepNamesOrderAndExactValues) {
  SaveablePlant plant;
  plant.id = 18446744073709551615u;
  plant.mood = Mood::Happy;
  plant.stages = {{2, "bud"}, {3, std::nullopt}};
  const std::string text = ToJson(plant);
  std::string order;
  for (const Data& member : Data::Parse(text, "test").items) order += member.name + " ";
  EXPECT_EQ(order, "growth stages position id mood ");
  const auto copy = FromJson<SaveablePlant>(text);
  EXPECT_EQ(ToJson(copy), text);
  EXPECT_TRUE(copy.id == plant.id && copy.growth == 0.1f && copy.stages[0].label == "bud" && !copy.stages[1].label);
  EXPECT_EQ(FromJson<SaveablePlant>(R"({"old": 1, "growth": 0.5})").growth, 0.5f);
}

TEST(Names, AreReadFromTheEnumeration) {
  EXPECT_EQ(NameOf(Mood::Happy) + NameOf(Mood::ALL) + NameOf(static_cast<Mood>(3)), "HappyALL3");
  EXPECT_TRUE(ValueOf<Mood>("ANGRY") == Mood::ANGRY && !ValueOf<Mood>("angry"));
  EXPECT_EQ(NamesOf<Mood>().size(), 4u);
}
