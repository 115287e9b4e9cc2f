#pragma once
#include "engine/scene/Template.h"

/// A place on a screen that shows one rune.
class DogRuneHolder : public Component {
 public:
  void SetRune(const Template& runeBlueprint, bool bounce);

 private:
  Ref<Object> runeObject;
};
