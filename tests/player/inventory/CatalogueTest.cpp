// The rules that all things that ship must keep.
#include <gmock/gmock.h>

#include <set>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "gut_garden/garden/GrowableObject.h"
#include "gut_garden/garden/SeedPacket.h"
#include "player/inventory/InventoryManager.h"
#include "player/placement/GridProperties.h"
#include "player/placement/PlaceableObject.h"
#include "progression/goals/GoalObject.h"

namespace {

// Holds the shipped catalogue and an inactive parent for the samples made from blueprints. The
// constructor's body runs after the fields are set, so the parent is asleep before a test makes
// anything under it.
struct ShippedThings : testing::Test {
  ShippedThings() { asleep->Deactivate(); }

  // Reduces a path to its file name, the key by which the tests below compare room objects from
  // research, goals and seeds.
  std::string FileOf(const RoomCustomizationObject* entry) {
    const std::string path = catalogue->GetPathForCustomizationObject(entry);
    return path.substr(path.rfind('/') + 1);
  }
  // Works for items and room objects alike, as both have a name, a description and an icon. The
  // icon is stored without its ending, so ".png" is added for the search.
  static void ExpectPresentable(const auto& thing) {
    EXPECT_NE(thing.GetName(), "");
    EXPECT_NE(thing.GetDescription(), "");
    EXPECT_TRUE(Resources::Find(thing.icon + ".png")) << thing.icon;
  }

  World world;
  Ref<InventoryManager> catalogue = world.Make("Catalogue")->Add<InventoryManager>();
  Ref<Object> asleep = world.Make("Patterns");
};

TEST_F(ShippedThings, ItemsCanBeShownAndCarried) {
  std::set<std::string> names;
  for (const InventoryItem* item : catalogue->AllItems()) {
    SCOPED_TRACE(item->itemName);
    // The insertion reports false for a name already there, which shows up duplicates. Names must
    // be unique because items are also looked up by name.
    EXPECT_TRUE(names.insert(item->itemName).second);
    EXPECT_TRUE(catalogue->GetPathForItem(item).ends_with("/" + item->itemName));
    ExpectPresentable(*item);
    const Ref<Object> made = world.Make(item->itemBlueprint, {}, asleep);
    ASSERT_TRUE(made);
    EXPECT_TRUE(made->GetBelow<Collider>(Include::All));
    const Ref<Body> body = made->GetBelow<Body>(Include::All);
    ASSERT_TRUE(body);
    // Comes after the checks for collider and body, so only the limit on weight is waived.
    if (item->itemName == "Cocoon") continue;  // there is a dog in it
    EXPECT_LE(body->mass, 1) << "dogs must be able to carry it";
  }
}

TEST_F(ShippedThings, RoomObjectsFitEveryRoom) {
  std::set<std::string> names;
  for (const RoomCustomizationObject* entry : catalogue->AllCustomizationObjects()) {
    SCOPED_TRACE(FileOf(entry));
    // Folders do not tell two entries apart here: the same file name under Plants and Decoration
    // would fail.
    EXPECT_TRUE(names.insert(FileOf(entry)).second) << "research knows it by this name";
    ExpectPresentable(*entry);
    // Floors and walls are dressed with a material and have no blueprint to place.
    if (entry->objectType == CustomizationType::CARPET || entry->objectType == CustomizationType::WALLPAPER) {
      EXPECT_TRUE(entry->associatedMaterial);
      continue;
    }
    // Measured unturned and at scale 1. A footprint that comes to no cells at all would take up no
    // room on the grid, hence the lower bound.
    const Cell size = GetGridSizeForFootprintBounds(entry->footprint, 0, 1);
    EXPECT_GE(std::min(size.x, size.y), 1);
    EXPECT_LE(std::max(size.x, size.y), 6) << "at twice the size it must still fit the smallest room";
    const Ref<Object> made = world.Make(entry->blueprintObject, {}, asleep);
    ASSERT_TRUE(made);
    EXPECT_TRUE(made->Get<PlaceableObject>());
    EXPECT_TRUE(made->GetBelow<Collider>(Include::All));
  }
}

TEST_F(ShippedThings, RoomObjectsCanBeObtained) {
  std::set<std::string> ways = {
      "Den",           "Hole",           "Memorial",   "Puddle",     "SmallPuddle",             // made in play
      "FoodDispenser", "Incubator",                                                             // the tutorial's gifts
      "StorageChest",  "CapsuleMachine", "TendrilBin", "Fertilizer", "EggArm",      "TrapDoor"  // for developers
  };
  // Research counts only if it is open from the start or its room object can be unlocked. Anything
  // else has to come from a goal, a seed or the list above.
  for (const Researchable* research : Resources::LoadAll<Researchable>("Researchables"))
    if (research->startUnlocked || research->roomCustomizationObjectUnlock->canBeUnlocked)
      ways.insert(FileOf(research->roomCustomizationObjectUnlock));
  // Not every goal has a research reward, so the pointer is tested before it is followed.
  for (const GoalObject* goal : Resources::LoadAll<GoalObject>("Goals"))
    if (goal->researchReward) ways.insert(FileOf(goal->researchReward->roomCustomizationObjectUnlock));
  for (const InventoryItem* packet : catalogue->GetAllItemsOfType(ItemType::SEED_PACKET))
    ways.insert(FileOf(SeedPacket::PlantOf(*packet, world)));
  for (const RoomCustomizationObject* entry : catalogue->AllCustomizationObjects())
    EXPECT_TRUE(ways.contains(FileOf(entry))) << FileOf(entry);
}

// Gathers what goals and first crops supply and which sets the carpets offer, then holds each item
// against the rule for its kind. Items that are neither food nor dug up pass without a check.
TEST_F(ShippedThings, ItemsCanBeObtained) {
  std::set<const InventoryItem*> served = {catalogue->GetItemByName("Apple")};  // it grows on a tree
  // A goal without a food reward may add a null pointer, which does no harm because no catalogue
  // item equals it.
  for (const GoalObject* goal : Resources::LoadAll<GoalObject>("Goals")) served.insert(goal->foodUnlockReward);
  for (const GrowableObject* crop : catalogue->GetAllGrowables())
    if (crop->startUnlocked) served.insert(crop->finalObject);
  std::set<ItemSet> floors;  // what holes give follows the carpet
  for (const RoomCustomizationObject* entry : catalogue->AllCustomizationObjects())
    if (entry->objectType == CustomizationType::CARPET) floors.insert(entry->associatedItemSet);

  for (const InventoryItem* item : catalogue->AllItems()) {
    using enum ItemType;
    const bool isFood = catalogue->GetPathForItem(item).starts_with("Items/Food/");
    const bool isDugUp = item->type == TOY || item->type == SEED_PACKET || item->type == DEN_UPGRADE;
    // "Not food, or obtainable" reads as "if it is food, it must be obtainable"; the next line is
    // built the same way.
    EXPECT_TRUE(!isFood || item->startUnlocked || served.contains(item)) << item->itemName;
    // A toy whose set belongs to no carpet could not turn up in a hole, so it fails here.
    EXPECT_TRUE(!isDugUp || floors.contains(item->setType)) << item->itemName;
  }
}

}  // namespace
