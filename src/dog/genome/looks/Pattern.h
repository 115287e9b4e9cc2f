#pragma once
#include "engine/base/Fields.h"

/// How a coat is patterned.
enum class PatternType { NONE, SPLOTCHES, STRIPES, REPEATING };

/// Where a stripe stands at the border between two of its segments.
enum class Direction { LEFT, MIDDLE, RIGHT };

struct SplotchInfoField {
  int a = 0, b = 0;    // mirrored left to right, upside down
  float c = 0;         // width of the stamp: 10, 64, 128 or 256
  float d = 0;         // which stamp, 0 to 100
  float e = 0, f = 0;  // place along the trunk and round it, 0 to 1
  FIELDS(a, b, c, d, e, f)
};

struct StripeInfoField {
  int a = 0, b = 0;  // not used
  float c = 0;       // whether there is a stripe, 0 to 100; in the first record also the margin
  float d = 0;       // whether a segment is left out or the whole stripe starts at the belly, 0 to 100
  float e = 0;       // the direction, 0 to 100
  float f = 0;       // which stamp, a whole number
  FIELDS(a, b, c, d, e, f)
};

struct RepeatingPatternInfoField {
  int a = 0, b = 0;                  // mirrored left to right, upside down
  float c = 0, d = 0, e = 0, f = 0;  // which stamp, 0 to 100; in the first record c is the kind and d the size of tiles
  FIELDS(a, b, c, d, e, f)
};

/// The random part of a dog's pattern: one of many records, each read in its own way by each type of pattern.
struct PatternInfoField {
  SplotchInfoField splotchInfo;
  StripeInfoField stripeInfo;
  RepeatingPatternInfoField repeatingPatternInfo;
  FIELDS(splotchInfo, stripeInfo, repeatingPatternInfo)
};
