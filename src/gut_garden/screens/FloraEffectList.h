#pragma once
#include "engine/scene/Template.h"

struct FloraUnlockInfo;

/// A list of what a species does, each effect with the symbol of its rarity. Those not seen yet are question marks.
class FloraEffectList : public Component {
 public:
  /// With `marksNews`, what the player has not looked at yet bears a badge.
  void Show(const FloraUnlockInfo& known, bool marksNews);
  void Clear();

 private:
  Template row;
  FIELDS(row)
};
