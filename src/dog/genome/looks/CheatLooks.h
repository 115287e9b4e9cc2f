#pragma once
#include "dog/genome/looks/PartTypes.h"
#include "engine/drawing/meshes/Material.h"

/// What developers choose for all dogs that are made. Where it says nothing, a dog's genes decide. The usual limits
/// hold for both.
struct CheatLooks {
  std::shared_ptr<Material> bodyMat;     // trunk, tails and wings
  std::shared_ptr<Material> legMat;      // legs and heads take only its colour, glow, metal and gloss
  std::shared_ptr<Material> noseEarMat;  // horns too
  std::shared_ptr<Material> newHeadMat;  // all heads, in place of skin and eyes

  struct TrunkScale {                                                       // only as a whole
    float bodyScaleX = 0, bodyScaleY = 0, bodyScaleZ = 0, bodyScaleYZ = 0;  // length, width, height, girth
    FIELDS(bodyScaleX, bodyScaleY, bodyScaleZ, bodyScaleYZ)
  };
  std::optional<TrunkScale> customBodyScale;
  std::optional<float> bodyScaleGlobal;

  std::optional<float> tailSize;
  std::optional<int> tailNum;
  std::optional<TailType> tailType;
  std::optional<NoseType> noseType;
  std::optional<float> noseModA, snoutModA, snoutModB, snoutModC;  // of the snout: turn, length, size
  std::optional<float> headSize;
  std::optional<int> headNumber;
  std::optional<EarType> earType;
  std::optional<float> earModA;

  std::optional<int> frontLegPairNum, backLegPairNum;
  std::optional<float> legXZFrontScale, legXZBackScale;
  std::optional<float> legYFrontTopScale, legYFrontBotScale, legYBackTopScale, legYBackBotScale;
  std::optional<float> frontStanceWidth, backStanceWidth;

  FIELDS(bodyMat, legMat, noseEarMat, newHeadMat, customBodyScale, bodyScaleGlobal, tailSize, tailNum, tailType,
         noseType, noseModA, snoutModA, snoutModB, snoutModC, headSize, headNumber, earType, earModA, frontLegPairNum,
         backLegPairNum, legXZFrontScale, legXZBackScale, legYFrontTopScale, legYFrontBotScale, legYBackTopScale,
         legYBackBotScale, frontStanceWidth, backStanceWidth)
};
