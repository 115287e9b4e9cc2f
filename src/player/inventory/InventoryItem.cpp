#include "player/inventory/InventoryItem.h"

#include "presentation/terms/Terms.h"

std::string InventoryItem::GetName() const {
  return TextOfTerm(itemNameLocalized.c_str());
}

std::string InventoryItem::GetDescription() const {
  return TextOfTerm(itemDescriptionLocalized.c_str());
}
