#pragma once
#include <string>

#include "engine/base/Geometry.h"
#include "engine/resources/Resources.h"
#include "gut_garden/flora/CollisionEffect.h"
#include "gut_garden/flora/FloraMutation.h"

/// A species of gut flora: a data file in "GutFlora". Records name it by its resource path.
struct GutFloraResource {
  std::string gutFloraName;
  std::string floraNameLocalized, floraDescriptionLocalized;  // terms
  std::string gutFloraPreviewSprite;                          // resource path of its picture
  Color boostedColor{1, 0.97f, 0.86f, 1};                     // tints the picture of a boosted one
  float size = 1;

  std::vector<GutFloraMutationEffectInfo> mutationEffects;
  FloraInteractionType floraInteractionType = FloraInteractionType::TYPE_A;
  std::vector<CollisionEffect> collisionEffects;
  bool mitosis = false;
  float mitosisTimerLow = 10, mitosisTimerHigh = 30;  // seconds between divisions
  FIELDS(gutFloraName, floraNameLocalized, floraDescriptionLocalized, gutFloraPreviewSprite, boostedColor, size,
         mutationEffects, floraInteractionType, collisionEffects, mitosis, mitosisTimerLow, mitosisTimerHigh)
};
