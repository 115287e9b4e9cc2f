/*
 * Checks what the player holds, what random draws give and what research unlocks. The tests work
 * on the inventory and research services of a small home and compare items by pointer, as each
 * name leads to one catalogue entry. Saved records are made or altered by hand to show how loading
 * treats entries it cannot use.
 */
#include "SmallHome.h"
#include "persistence/records/SaveFile.h"
#include "player/hud/GUIManagerPens.h"
#include "progression/goals/ResearchManager.h"
#include "progression/goals/Researchable.h"

namespace {

struct Inventory : SmallHome {
  const InventoryItem* Item(const char* name) { return inventory->GetItemByName(name); }
  PlayerInventory& held = inventory->playerInventory;
};

TEST_F(Inventory, KeepsItsOrderAndNeverCountsBelowOne) {
  // Rope is added twice and makes 4, then loses 1; it keeps its first place. Taking 5 of 2 bones
  // removes the entry, and adding no discs makes none. Kibble is left out of the result because it
  // is no toy.
  for (const char* name : {"Rope", "Bone", "Kibble", "Rope", "Duck"}) held.AddObjectToIventory(Item(name), 2, false);
  held.RemoveObjectFromInventory(Item("Bone"), 5);
  held.RemoveObjectFromInventory(Item("Rope"), 1);
  held.AddObjectToIventory(Item("Disc"), 0, false);
  EXPECT_EQ(held.GetHeldItemsOfType(ItemType::TOY), (PlayerInventory::Counts{{Item("Rope"), 3}, {Item("Duck"), 2}}));
}

TEST_F(Inventory, LoadsWhatItSavedAndSkipsWhatMakesNoSense) {
  held.AddObjectToIventory(Item("Rope"), 2, false);
  held.MarkItemAsNew(Item("Rope"));
  held.UnlockFood(Item("Cake"));
  // One fertilized egg and two others; after the removal below, one of each kind is left to be
  // saved.
  for (const bool fertilized : {true, false, false}) held.AddEggToInventory({.fertilized = fertilized}, false);
  held.RemoveUnfertilizedEggFromInventory();
  SaveableInventory record = held.GetSavedInventory();
  record.heldItems.push_back({"Items/Toys/Gone", 1});
  record.heldItems.push_back({"Items/Toys/Duck", -3});
  record.newItems.push_back({"Items/Toys/Gone"});

  // Starts as true and can turn false only if the listener is called once the new items are gone.
  // It thus shows that loading tells listeners, and tells them after clearing.
  bool toldOfNewItems = true;
  held.newItemsChanged.Listen(inventory, [&] { toldOfNewItems = held.DoesInventoryHaveNewItems(); });
  // A null record stands for a new game: the cake is locked again, while food open from the start
  // stays open.
  held.LoadSavedInventory(nullptr);
  EXPECT_FALSE(toldOfNewItems);
  EXPECT_FALSE(held.GetUnlockStatusForFood(Item("Cake")));
  EXPECT_TRUE(held.GetUnlockStatusForFood(Item("Kibble")));
  held.LoadSavedInventory(&record);
  EXPECT_EQ(held.GetHeldItems(), (PlayerInventory::Counts{{Item("Rope"), 2}}));
  EXPECT_THAT(held.GetAllNewItems(), testing::ElementsAre(Item("Rope")));
  EXPECT_TRUE(held.GetUnlockStatusForFood(Item("Cake")));
  EXPECT_EQ(held.GetNumberOfHeldEggs(true), 1);
  EXPECT_EQ(held.GetNumberOfHeldEggs(false), 1);
}

TEST_F(Inventory, DrawsByRarityAndSet) {
  // The set's own: 10 + 6. Of no set, at half weight: two common, three uncommon and two rare toys.
  const float sum = 16 + (20 + 18 + 2) / 2.f;
  const int draws = 40000;
  std::map<std::string, int> drawn;
  for (int i = 0; i < draws; ++i) ++drawn[inventory->GetRandomItemOfType(ItemType::TOY, ItemSet::SPOOKY)->itemName];
  const std::pair<const char*, float> weights[] = {{"KnittedBat", 10}, {"GransTeeth", 6},   {"Bone", 5},
                                                   {"Rope", 3},        {"Superball", 0.5f}, {"DraftSnake", 0}};
  // The tolerance is about three standard deviations for the likeliest toy at 40000 draws. An item
  // never drawn gets 0 from the map, as the one with weight 0 must.
  for (const auto& [name, weight] : weights) EXPECT_NEAR(float(drawn[name]) / draws, weight / sum, 0.007f) << name;
  const auto kindWithoutItems = ItemType(-1);
  EXPECT_EQ(inventory->GetRandomItemOfType(kindWithoutItems, ItemSet::NONE), nullptr);
}

TEST_F(Inventory, CapsulesGiveEachThingOfThePoolOnce) {
  const auto research = Global<ResearchManager>();
  const SaveableResearchStatus saved{{"Stool", "FromAnotherVersion"}};
  research->LoadSavedResearch(&saved);
  const auto Decorations = [&] {
    return research->GetUnlockedRoomCustomizationObjectsOfType(CustomizationType::DECORATION);
  };
  EXPECT_EQ(Decorations().size(), 5) << "the saved one and those of every game";

  std::set<std::string> given;
  // Ends when the pool is empty and null comes back. The assertion also stops the loop at the
  // first repeat, so a pool that never empties cannot hang the test.
  while (const Researchable* found = research->UnlockRandomResearch())
    ASSERT_TRUE(given.insert(ResearchManager::GetIDForResearchable(found)).second);
  for (const char* never : {"Stool", "Armchair", "Incubator", "JamThrone"})
    EXPECT_FALSE(given.contains(never)) << never;
  EXPECT_TRUE(given.contains("ShyWardrobe"));
  // An ID this game does not know stays in the record, so loading and saving again loses nothing.
  EXPECT_THAT(research->GetSaveableResearch().completedResearchIDs, testing::Contains("FromAnotherVersion"));
}

TEST_F(Inventory, AnUnlockOfNothingCallsBackAtOnce) {
  const Researchable nothing;
  int calls = 0;
  const auto hud = AddService<GUIManagerPens>(GlobalObject::GUI);
  // A caller that waits for the callback would be stuck if nothing to show meant no call.
  hud->ShowObjectUnlockGUI(&nothing, [&] { ++calls; });
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(hud->IsPopupLockActive());
}

}  // namespace
