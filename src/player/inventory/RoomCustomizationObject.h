#pragma once
#include "engine/drawing/meshes/Material.h"
#include "player/inventory/InventoryItem.h"
#include "presentation/audio/CollisionSound.h"

enum class CustomizationType {
  CARPET,
  WALLPAPER,
  DECORATION,
  TOY,
  GARDENING,
  WALL,
  UTILITY,
  PLANT,
  PUDDLE,
  DEN_UPGRADES
};

/// Something that can be put into a room or that a room can wear: a data file below "RoomCustomization".
struct RoomCustomizationObject {
  CustomizationType objectType = CustomizationType::CARPET;
  ItemSet associatedItemSet = ItemSet::NONE;
  bool canBeUnlocked = true;     // a capsule may hold it
  std::string nameKey, descKey;  // terms
  std::string icon;              // as for items

  // --- of what stands on the floor
  Template blueprintObject;
  Vector3 footprint;     // its whole size
  Vector3 centerOffset;  // from its pivot to its middle

  // --- of carpets and wallpapers
  std::shared_ptr<Material> associatedMaterial;
  std::shared_ptr<Material> associatedSecondaryMaterial;  // a carpet's ceiling, a wallpaper's side walls
  std::shared_ptr<Material> associatedTrimMaterial;       // a carpet's frame, a wallpaper's skirting
  Color associatedColor;                                  // a wallpaper's ceiling
  CollisionType collisionType = CollisionType::NORMAL;
  bool tiling = true, shadowsEnabled = true;
  bool useMatForCeiling = false, useColorForCeiling = true;
  bool useSecondaryMatForCeiling = false, useTrimMatForPenFrame = false;

  FIELDS(objectType, associatedItemSet, canBeUnlocked, nameKey, descKey, icon, blueprintObject, footprint, centerOffset,
         associatedMaterial, associatedSecondaryMaterial, associatedTrimMaterial, associatedColor, collisionType,
         tiling, shadowsEnabled, useMatForCeiling, useColorForCeiling, useSecondaryMatForCeiling, useTrimMatForPenFrame)

  std::string GetName() const;
  std::string GetDescription() const;
};
