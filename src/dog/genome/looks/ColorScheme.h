#pragma once
#include "engine/base/Geometry.h"

/// The four colours of a dog.
struct ColorScheme {
  Color coat;     // trunk, tail, wings
  Color limb;     // legs and head
  Color mark;     // nose, ears, horns
  Color pattern;  // on the coat

  /// How they are drawn. A genome may ask for any colour, and most random ones are mud or scream at each other; this
  /// turns every scheme into one that pleases, while different ones stay different and small mutations stay small.
  /// The more intense a pattern is, from 0 to 1, the further it stands out from the coat.
  ColorScheme Harmonised(float patternIntensity = 0) const;
};
