#pragma once
#include "engine/scene/Template.h"
#include "home/dens/DenUpgradeType.h"

struct InventoryItem;

/// A new look for a den, lying about.
class DenUpgrade : public Component {
 public:
  /// The look that an item of the catalogue gives.
  static DenUpgradeType LookOf(const InventoryItem& item, World& world);
  /// It goes into the inventory.
  void CollectUpgrade();

 private:
  DenUpgradeType upgradeType = DenUpgradeType::NONE;
  Template worldMessageBlueprint;
  Color saleTextColor{0, 1, 0, 1};
  Vector3 messageOffset{0, 1.5f, 0};
  std::string upgradeCollectSound = "egg_collect";
  FIELDS(upgradeType, worldMessageBlueprint, saleTextColor, messageOffset, upgradeCollectSound)
};
