/*
 * Tests what becomes of eggs when they are broken, collected, removed or put into an incubator,
 * and how an incubator copes with odd records. Results are read from the player's inventory and
 * from what the machine saves. Removals need a frame before they show.
 */
#include "SmallHome.h"
#include "breeding/eggs/DogEgg.h"
#include "breeding/eggs/Incubator.h"
#include "persistence/records/WorldRecords.h"

namespace {

struct Eggs : SmallHome {
  Ref<Incubator> Machine() { return world.Make(Template("things/Machines/Incubator"))->Get<Incubator>(); }
  static SaveablePlacedObject Saved(const Ref<Incubator>& machine) {
    SaveablePlacedObject record;
    machine->Save(record);
    return record;
  }
  int HeldEggs(bool fertilized) { return inventory->playerInventory.GetNumberOfHeldEggs(fertilized); }

  // Fertilized, so that it is counted apart from plain eggs.
  const SaveableDogEgg bred{.floraPool = {"GutFlora/Podge"}, .fertilized = true};
};

TEST_F(Eggs, BreakOnceUnlessUnbreakableAndDudsStay) {
  const Ref<Object> frail = Spawn("Items/Eggs/Egg", {}), hard = Spawn("Items/Eggs/Egg", {5, 0, 0});
  const Ref<Object> dud = Spawn("Items/Eggs/DudEgg", {9, 0, 0});
  hard->Get<DogEgg>()->SetUnbreakable();
  Frame();
  // Both are told to break, and just the unbreakable one is left to be collected.
  for (const Ref<Object>& egg : {frail, hard}) egg->Get<DogEgg>()->Break();
  Frame();
  EXPECT_FALSE(frail);
  ASSERT_TRUE(hard);
  for (const Ref<Object>& egg : {hard, dud}) egg->Get<DogEgg>()->CollectEgg();
  Frame();
  EXPECT_TRUE(dud && !hard);
  // The one egg is the hard one; neither the broken egg nor the dud adds to the count.
  EXPECT_EQ(HeldEggs(false), 1);
}

TEST_F(Eggs, WhoeverRemovesOneItsContentGoesToThePlayer) {
  const Ref<Object> egg = Spawn("Items/Eggs/Egg", {}), dud = Spawn("Items/Eggs/DudEgg", {5, 0, 0});
  egg->Get<DogEgg>()->content = bred;
  Frame();
  // Removed directly, without CollectEgg: the content must still reach the inventory, while the
  // dud yields nothing.
  for (const Ref<Object>& each : {egg, dud}) each->Remove();
  Frame();
  EXPECT_EQ(HeldEggs(true), 1);
  EXPECT_EQ(HeldEggs(false), 0);
}

TEST_F(Eggs, ARemovedIncubatorGivesBackAllButTheDefaultEgg) {
  for (const bool isDefault : {true, false}) {
    const Ref<Incubator> machine = Machine();
    machine->PlaceEggInIncubator(bred, isDefault);
    // Refused, as the place is taken. It carries the opposite flag, so a mix-up of the two would
    // change the result.
    machine->PlaceEggInIncubator({}, !isDefault);
    EXPECT_TRUE(Log::Has("Attempting to incubate an egg but one is already being incubated."));
    const Ref<Incubator> loaded = Machine();
    loaded->Load(Saved(machine));
    loaded->OnRemovedFromRoom(false);
    // The inventory is kept between the rounds, so the default egg has to come first: it leaves
    // the count at 0, and the other raises it to 1.
    EXPECT_EQ(HeldEggs(true), !isDefault);
  }
}

TEST_F(Eggs, ShortListsInARecordLoseNoEgg) {
  const Ref<Incubator> machine = Machine();
  // The record has an egg but neither of its lists; the machine must fill them in and keep the
  // egg.
  machine->Load({.eggA = bred});
  EXPECT_THAT(Saved(machine).boolList, testing::ElementsAre(false, true, false));
  EXPECT_THAT(Saved(machine).floatList, testing::ElementsAre(0));
}

TEST_F(Eggs, AreReadyInTimeWhateverTheRecordSays) {
  for (const float passed : {-1e9f, 1e9f}) {
    const Ref<Incubator> machine = Machine();
    machine->Load({.eggA = bred, .boolList = {false, true, false}, .floatList = {passed}});
    // 31 seconds must do, whether the record claims a time far in the past or far beyond the end.
    for (int frame = 0; frame < 60 * 31; ++frame) Frame();
    EXPECT_TRUE(Saved(machine).boolList.at(0)) << passed;
  }
}

}  // namespace
