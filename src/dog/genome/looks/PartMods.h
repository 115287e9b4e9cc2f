#pragma once
#include "engine/scene/Object.h"

/// How far a gene shortens or lengthens a dog's ears, and the growth itself: from their roots.
struct EarModInfo {
  static constexpr float modAMin = 0.7f, modAMax = 1.4f;
  static void ApplyModA(Object& ears, float modValue);
};

/// How far a gene shrinks or grows a dog's nose, and the growth itself: outwards from the snout.
struct NoseModInfo {
  static constexpr float AA_Min = 0.7f, AA_Max = 0.6f;
  static void ApplyModA(Object& noseHolder, float modValue);
  /// A nose that shrinks moves back and up by a share of what it loses, in the head's own measure: it sits at the same
  /// place on a puppy and on a giant.
  static void Resize(Object& noseHolder, float factor, float shiftShare);
};
