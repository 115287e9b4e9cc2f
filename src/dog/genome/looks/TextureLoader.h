/*
 * Keeps the stamps of each pattern in lists of shared textures, filled on creation and handed out
 * by reference.
 */
#pragma once
#include "core/registry/Global.h"
#include "engine/drawing/gl/Texture.h"
#include "engine/scene/Component.h"

/// The stamps from which coat patterns are painted, loaded once for all dogs.
class TextureLoader : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::TEXTURE_LOADER;

  using Stamps = std::vector<std::shared_ptr<Texture>>;

  void Created() override { LoadTextures(); }
  void LoadTextures();

  /// Splotches of that width: 10, 64, 128 or 256 pixels.
  const Stamps& GetSpots(int size) const;
  int GetNumRepeatingTypes() const { return numRepeatingTypes; }
  int GetNumSizesForRepeatingType(int type) const;
  const Stamps& GetRefListForRepeatingTypeAndSize(int type, int size) const;

  Stamps spots_10x10, spots_64x64, spots_128x128, spots_256x256;
  // Stripe stamps exist for the left side only; the painter mirrors them for the right.
  Stamps stripeCaps_TopLeft, stripeCaps_TopMid;
  Stamps stripeSegs_LeftLeft, stripeSegs_LeftMid, stripeSegs_LeftRight, stripeSegs_MidMid;
  // Has to match the rows of the table in GetRefListForRepeatingTypeAndSize; valid types run from
  // 0 to 4.
  int numRepeatingTypes = 5;
  Stamps repeatingSpots_64x64, repeatingLeapords_64x64, repeatingLeapords_128x128, repeatingHearts_64x64,
      repeating90s_64x64, repeating90s_128x128, repeatingCircles_64x64;
};
