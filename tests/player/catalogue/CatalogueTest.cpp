// The rules that all things that ship must keep.
#include <gmock/gmock.h>

#include <set>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "gut_garden/garden/SeedPacket.h"
#include "player/inventory/InventoryManager.h"
#include "player/placement/GridProperties.h"
#include "player/placement/PlaceableObject.h"
#include "progression/goals/Researchable.h"

namespace {

// Runs its tests over the resources the game really loads. Sample objects are made with an
// inactive object as their parent, which is why the searches below ask for Include::All. The world
// is declared first because both fields after it are made in it.
struct ShippedThings : testing::Test {
  ShippedThings() { asleep->Deactivate(); }

  // Gives the last part of the path, so "RoomCustomization/Decoration/Stool" becomes "Stool".
  // Without a slash, rfind gives npos, adding 1 wraps to 0, and the whole path comes back.
  std::string FileOf(const RoomCustomizationObject* entry) {
    const std::string path = catalogue->GetPathForCustomizationObject(entry);
    return path.substr(path.rfind('/') + 1);
  }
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
    EXPECT_TRUE(names.insert(item->itemName).second);
    // The slash keeps a name from passing as the tail of a longer one, as "Bone" would in
    // "BigBone".
    EXPECT_TRUE(catalogue->GetPathForItem(item).ends_with("/" + item->itemName));
    ExpectPresentable(*item);
    const Ref<Object> made = world.Make(item->itemBlueprint, {}, asleep);
    // Ends the whole test on failure, since the lines below follow the reference; the expectations
    // let the loop go on.
    ASSERT_TRUE(made);
    EXPECT_TRUE(made->GetBelow<Collider>(Include::All));
    const Ref<Body> body = made->GetBelow<Body>(Include::All);
    ASSERT_TRUE(body);
    if (item->itemName == "Cocoon") continue;  // there is a dog in it
    EXPECT_LE(body->mass, 1) << "dogs must be able to carry it";
  }
}

TEST_F(ShippedThings, RoomObjectsFitEveryRoom) {
  std::set<std::string> names;
  for (const RoomCustomizationObject* entry : catalogue->AllCustomizationObjects()) {
    SCOPED_TRACE(FileOf(entry));
    EXPECT_TRUE(names.insert(FileOf(entry)).second) << "research knows it by this name";
    ExpectPresentable(*entry);
    // These two cover a surface with a material, so the checks of footprint and blueprint are
    // skipped.
    if (entry->objectType == CustomizationType::CARPET || entry->objectType == CustomizationType::WALLPAPER) {
      EXPECT_TRUE(entry->associatedMaterial);
      continue;
    }
    const Cell size = GetGridSizeForFootprintBounds(entry->footprint, 0, 1);
    EXPECT_GE(std::min(size.x, size.y), 1);
    EXPECT_LE(std::max(size.x, size.y), 6) << "at twice the size it must still fit the smallest room";
    const Ref<Object> made = world.Make(entry->blueprintObject, {}, asleep);
    ASSERT_TRUE(made);
    EXPECT_TRUE(made->Get<PlaceableObject>());
    EXPECT_TRUE(made->GetBelow<Collider>(Include::All));
  }
}

// Collects the file names of things that can be had in some way, then looks up each catalogue
// entry among them. Names written by hand here must match the file, not the name shown to players.
TEST_F(ShippedThings, RoomObjectsCanBeObtained) {
  std::set<std::string> ways = {
      "Den",          "Hole",           "Memorial",   "Puddle",     "SmallPuddle",             // made in play
      "StorageChest", "CapsuleMachine", "TendrilBin", "Fertilizer", "EggArm",      "TrapDoor"  // for developers
  };
  for (const Researchable* research : Resources::LoadAll<Researchable>("Researchables"))
    ways.insert(FileOf(research->roomCustomizationObjectUnlock));
  // A seed packet makes the plant it grows into obtainable.
  for (const InventoryItem* packet : catalogue->GetAllItemsOfType(ItemType::SEED_PACKET))
    ways.insert(FileOf(SeedPacket::PlantOf(*packet, world)));
  for (const RoomCustomizationObject* entry : catalogue->AllCustomizationObjects())
    EXPECT_TRUE(ways.contains(FileOf(entry))) << FileOf(entry);
}

}  // namespace
