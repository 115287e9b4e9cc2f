#pragma once
#include "dog/genome/looks/Pattern.h"
#include "dog/genome/looks/TextureLoader.h"
#include "engine/base/Geometry.h"

/// Paints the pattern of a dog's coat from stamps. The left half of the picture lies along the trunk, its height once
/// round it. The same arguments give the same pixels on every machine.
class TextureGeneration {
 public:
  /// `textureWidth` and `textureHeight` are the lengths of both body segments and the height and width of one.
  /// `cleared` is memory for the picture that the caller has filled with empty pixels beforehand, at leisure.
  static Picture GenerateTexture(const TextureLoader& textureLoader, float textureWidth, float textureHeight,
                                 PatternType patternType, int numImages, Color textureColor,
                                 const std::vector<PatternInfoField>& patternInfo, std::vector<Pixel> cleared = {});
  static int PixelsAlong(float metres);

  static Direction GetDirectionForFloat(float roll);

  static constexpr int baseTextureDimensions = 300;  // pixels for each metre of size
  static constexpr int mostPixels = 2048;            // along each side; only genes without a cap ask for more
  static constexpr float stripeFlipChance = 5, segmentSkipChance = 5, stripeChance = 95;
};
