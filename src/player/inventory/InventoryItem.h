#pragma once
#include "engine/resources/Resources.h"
#include "engine/scene/Template.h"

enum class ItemType { FOOD, TOY, EGG, INJECTION, CAPSULE, DOG_CORE, SEED_PACKET, DEN_UPGRADE };

/// The theme that an item belongs to.
enum class ItemSet { NONE, PIPPLEKINS, SUBURBS, SPOOKY, JUNGLE, SPACE_LAB };

/// The number is the item's weight in random draws.
enum class ItemRarity { RARE = 1, UNCOMMON = 6, COMMON = 10 };

/// An entry of the catalogue: a data file below "Items". Items are referred to by its address.
struct InventoryItem {
  bool startUnlocked = true;             // food that the player knows from the start
  bool placeableObjectOverride = false;  // what a seed packet holds is placed as furniture, not as a plant
  ItemType type = ItemType::FOOD;
  ItemSet setType = ItemSet::NONE;
  ItemRarity rarity = ItemRarity::COMMON;
  std::string itemName;  // unique; spawned objects bear it
  bool canSpawnThroughCheats = true;
  std::string itemNameLocalized, itemDescriptionLocalized;  // terms
  Template itemBlueprint;                                   // the object in the world
  std::string icon;                                         // resource path of a picture
  bool updateObjectRotationForIcon = true;                  // only for those who make the icons
  FIELDS(startUnlocked, placeableObjectOverride, type, setType, rarity, itemName, canSpawnThroughCheats,
         itemNameLocalized, itemDescriptionLocalized, itemBlueprint, icon, updateObjectRotationForIcon)

  std::string GetName() const;
  std::string GetDescription() const;
};
