/*
 * Checks which objects a storage chest accepts, what becomes of them once stored, and how the
 * chest finds the room it stands in.
 */
#include "player/inventory/developer/StorageChest.h"

#include "SmallHome.h"

using StorageChestTest = SmallHome;

TEST_F(StorageChestTest, TakesNoDogsAndLeavesWhatItCannotRecord) {
  StorageChest& chest = *world.Make("Chest")->Add<StorageChest>();
  AddDog(2000, {5, 0, 0});
  const Ref<Object> kept = Spawn(ball, {}), unsaved = Spawn(ball, {2, 0, 0});
  unsaved->Get<RegisterTaggedObject>()->canSaveLoad = false;
  Frame();
  EXPECT_THAT(StorageChest::StorableObjects(), testing::UnorderedElementsAre(kept, unsaved));

  // A ball that cannot be saved would be lost inside the chest, so Store leaves it in the world.
  chest.Store(unsaved);
  chest.Store(kept);
  // After this frame the stored ball is gone and its reference reads as false.
  Frame();
  EXPECT_TRUE(unsaved);
  EXPECT_FALSE(kept);
  EXPECT_EQ(chest.GetAllContainedItems().size(), 1u);
  EXPECT_EQ(Held(ball), 0) << "it would be there twice";
}

TEST_F(StorageChestTest, KnowsItsRoom) {
  const Ref<Object> room = AddRoom(7, {{}, {20, 10, 10}}), chest = world.Make("Chest");
  const Ref<StorageChest> storage = chest->Add<StorageChest>();
  Frame();
  EXPECT_EQ(storage->GetAssociatedRoom(), room->Get<RoomBase>());
}
