#pragma once
#include "player/inventory/InventoryItem.h"

enum class MulchEffect { DOUBLE_SPEED, BIG_CROPS, ONE_POINT_FIVE_SPEED };

struct RecipeItem {
  const InventoryItem* item = nullptr;
  int amount = 0;
  FIELDS(item, amount)
};

/// What hurries a plot's crop: a data file in "Mulches". Only developers get any.
struct Mulch {
  std::string icon;
  std::string recipeName, recipeDescription;
  std::vector<RecipeItem> ingredients;
  std::vector<MulchEffect> effects;  // of those on speed the last one counts
  FIELDS(icon, recipeName, recipeDescription, ingredients, effects)
};
