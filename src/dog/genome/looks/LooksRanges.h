#pragma once
#include "engine/base/Geometry.h"

/// How far genes may change a dog. Most values are gains on the template: -0.5 halves a size, 1 doubles it. A "Min" is
/// how far a "Minus" gene goes down and a "Max" how far a "Plus" gene goes up, both from 0. The template may tune all.
struct LooksRanges {
  float defaultColorMax = 1, defaultEmissionColorMax = 0.95f;
  float bodyMatMetallicMax = 0.95f, bodyMatGlossMax = 0.95f;
  float legMatMetallicMax = 0.95f, legMatGlossMax = 0.95f;
  float noseEarMatMetallicMax = 0.95f, noseEarMatGlossMax = 0.95f;
  float textureMetallicMax = 0.75f, textureSmoothnessMax = 0.75f;

  float dogScaleGlobalMin = 0.5f, dogScaleGlobalMax = 0.5f, cappedDogScaleGlobal = 0.5f;
  float dogScale = 1, puppyScale = 0.5f;  // of an ancient and of a newborn dog

  // X is the body's length, Y its height, Z its width, YZ both of these.
  float bodyScaleXMin = 0.75f, bodyScaleXMax = 0.75f, cappedBodyScaleX = 2;
  float bodyScaleYMin = 0.5f, bodyScaleYMax = 1, cappedBodyScaleY = 2;
  float bodyScaleZMin = 0.5f, bodyScaleZMax = 1, cappedBodyScaleZ = 2;
  float bodyScaleYZMin = 0.3f, bodyScaleYZMax = 0.3f, cappedBodyScaleYZ = 0.6f;

  // What a newborn dog has besides; it fades over the life.
  float puppyBodyModX = -0.1f, puppyBodyModYZ = 0.1f, puppyLegModY = -0.2f, puppyLegModXZ = 0.2f;
  float puppyTailModXYZ = 0.5f, puppyHeadSize = 0;

  float textureAlphaMin = 0, textureAlphaMax = 1;
  int patternNumMin = 0, patternNumMax = 25;                               // splotches
  float splotchSizeMin = 0, splotchSizeMax = 100;                          // a roll that decides the size of a splotch:
  float splotchChance10 = 5, splotchChance64 = 85, splotchChance128 = 99;  // up to which it is 10, 64, 128 pixels wide
  float stripeInfoSize = 100;

  float tailScaleMin = 0.5f, tailScaleMax = 1.75f, cappedTailScale = 2.25f;
  float tailNumMin = 1, tailNumMax = 1, tailRadius = 0.15f;
  int cappedTailNumber = 4;
  float wingScaleMin = 0.75f, wingScaleMax = 0.5f;
  float hornSizeMin = 0.5f, hornSizeMax = 0.5f;

  float snoutModRotYMin = 95, snoutModRotYMax = 65;  // degrees
  float snoutModLenMin = 0.25f, snoutModLenMax = 0.5f, snoutModScaleMin = 0.5f, snoutModScaleMax = 1;
  float headSizeMin = 0.4f, headSizeMax = 0.2f, cappedHeadSize = 0.5f, headRadius = 0.25f;
  float largestHead = 0.45f;  // of genes and youth together; under a larger one a puppy falls on its nose
  float headNumMin = 1, headnumMax = 1;
  int cappedHeadNumSoftMax = 4, cappedHeadNumHardMax = 10;

  float legThickness = 0.2615f;  // of the template's upper leg
  float defaultScaleAdd = 0.3f;  // legs are modelled slim
  float legOverhang = 0.15f;     // metres that legs may stand out beyond the body's side
  float legScaleXZMinFront = 0.55f, legScaleXZMaxFront = 1, legScaleXZMaxFrontPuppy = 0.6f;
  float legScaleXZMinBack = 0.55f, legScaleXZMaxBack = 1, legScaleXZMaxBackPuppy = 0.6f;
  float legScaleYMinFrontTop = 0.15f, legScaleYMaxFrontTop = 0.75f;
  float legScaleYMinFrontBot = 0.25f, legScaleYMaxFrontBot = 0.75f;
  float legScaleYMinBackTop = 0.15f, legScaleYMaxBackTop = 0.75f;
  float legScaleYMinBackBot = 0.25f, legScaleYMaxBackBot = 0.75f;
  float widestStance = 0.4f;  // metres that genes may set a leg further out
  float stanceWidthMin = 1, stanceWidthMax = 1, minLegSeparation = 0.1f;
  float legNumberMin = 1, legNumberMax = 2, legNumberIncreaseRate = 0.975f;  // pairs at either end of the dog
  int cappedLegPairs = 6, cappedLegPairsHard = 30;
  float legEndOffset = 0.4f, legFrontOffset = 0.2f, legBackOffset = 0.2f, legPairSpace = 0.1f;

  float ghostlyAlphaDecayRate = 1, ghostlyAlphaAttackRate = 3;  // a second

  FIELDS(defaultColorMax, defaultEmissionColorMax, bodyMatMetallicMax, bodyMatGlossMax, legMatMetallicMax,
         legMatGlossMax, noseEarMatMetallicMax, noseEarMatGlossMax, textureMetallicMax, textureSmoothnessMax,
         dogScaleGlobalMin, dogScaleGlobalMax, cappedDogScaleGlobal, dogScale, puppyScale, bodyScaleXMin, bodyScaleXMax,
         cappedBodyScaleX, bodyScaleYMin, bodyScaleYMax, cappedBodyScaleY, bodyScaleZMin, bodyScaleZMax,
         cappedBodyScaleZ, bodyScaleYZMin, bodyScaleYZMax, cappedBodyScaleYZ, puppyBodyModX, puppyBodyModYZ,
         puppyLegModY, puppyLegModXZ, puppyTailModXYZ, puppyHeadSize, textureAlphaMin, textureAlphaMax, patternNumMin,
         patternNumMax, splotchSizeMin, splotchSizeMax, splotchChance10, splotchChance64, splotchChance128,
         stripeInfoSize, tailScaleMin, tailScaleMax, cappedTailScale, tailNumMin, tailNumMax, tailRadius,
         cappedTailNumber, wingScaleMin, wingScaleMax, hornSizeMin, hornSizeMax, snoutModRotYMin, snoutModRotYMax,
         snoutModLenMin, snoutModLenMax, snoutModScaleMin, snoutModScaleMax, headSizeMin, headSizeMax, cappedHeadSize,
         largestHead, headRadius, headNumMin, headnumMax, cappedHeadNumSoftMax, cappedHeadNumHardMax, legThickness,
         defaultScaleAdd, legOverhang, legScaleXZMinFront, legScaleXZMaxFront, legScaleXZMaxFrontPuppy,
         legScaleXZMinBack, legScaleXZMaxBack, legScaleXZMaxBackPuppy, legScaleYMinFrontTop, legScaleYMaxFrontTop,
         legScaleYMinFrontBot, legScaleYMaxFrontBot, legScaleYMinBackTop, legScaleYMaxBackTop, legScaleYMinBackBot,
         legScaleYMaxBackBot, widestStance, stanceWidthMin, stanceWidthMax, minLegSeparation, legNumberMin,
         legNumberMax, legNumberIncreaseRate, cappedLegPairs, cappedLegPairsHard, legEndOffset, legFrontOffset,
         legBackOffset, legPairSpace, ghostlyAlphaDecayRate, ghostlyAlphaAttackRate)
};
