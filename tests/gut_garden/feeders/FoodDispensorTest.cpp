/*
 * Puts a food dispenser in a room and checks when it gives food, where the pieces land and which
 * food it remembers.
 */
#include "gut_garden/feeders/FoodDispensor.h"

#include "SmallHome.h"
#include "dog/actions/objects/InteractibleFoodDispensor.h"
#include "gut_garden/feeders/AutoFeeder.h"
#include "persistence/records/WorldRecords.h"

namespace {

struct Dispenser : SmallHome {
  Ref<Object> room = AddRoom(1, {{0, 5, 0}, {10, 5, 10}});
  Ref<FoodDispensor> machine = world.Make(Template("things/Machines/FoodDispenser"), Vector3{})->Get<FoodDispensor>();
  Ref<AutoFeeder> feeder = machine->object->GetBelow<AutoFeeder>();

  // Runs a frame before it looks, so each count also moves time on a little.
  std::vector<Ref<Object>> Food() {
    Frame();
    return registry->GetAllObjectsForTag(TagsEnum::FOOD);
  }
};

TEST_F(Dispenser, ClicksWaitForTheCooldownAndBitesDoNot) {
  feeder->OnClick();
  feeder->OnClick();
  EXPECT_EQ(Food().size(), 1);
  // The button path ignores the cooldown that swallowed the second click.
  machine->object->Get<InteractibleFoodDispensor>()->OnDispenseButtonPressed();
  EXPECT_EQ(Food().size(), 2);
  for (int i = 0; i < 20; ++i) Frame();
  feeder->OnClick();
  EXPECT_EQ(Food().size(), 3);
}

TEST_F(Dispenser, EveryFoodEndsOnTheFloorNearby) {
  for (const InventoryItem* food : machine->GetAllPossibleDispensedFood()) {
    machine->SetCurrentDispensedFood(food);
    feeder->DispenseFood();
    const Ref<Object> piece = Food().back();
    for (int i = 0; i < 120; ++i) Frame();
    ASSERT_TRUE(piece) << food->itemName;
    EXPECT_NEAR(piece->Position().y, 0.4f, 0.7f) << food->itemName;
    EXPECT_LT(piece->Position().Length(), 7) << food->itemName;
    // The next food must not land on this piece or be confused with it.
    DogRegistration::SafeDestroy(piece);
  }
}

TEST_F(Dispenser, ItRemembersItsFoodIfThatStillExists) {
  SaveablePlacedObject record;
  machine->Save(record);
  machine->Load({.stringList = {"Items/Food/Cake"}});
  // A record that names no known food, or none at all, must leave Cake chosen.
  machine->Load({.stringList = {"Items/Food/Gone"}});
  machine->Load({});
  EXPECT_EQ(feeder->GetFoodType()->itemName, "Cake");
  // Saved before the first load, so it holds the initial Kibble.
  machine->Load(record);
  EXPECT_EQ(feeder->GetFoodType()->itemName, "Kibble");
}

}  // namespace
