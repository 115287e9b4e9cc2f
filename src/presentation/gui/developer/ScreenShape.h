#pragma once
#include "engine/drawing/flat/Graphic.h"

/// What the large plain pieces of a screen are painted with.
struct ScreenMaterial {
  Color color;
  std::shared_ptr<Texture> texture;
  float tile = 0;  // not 0: the texture repeats in squares of that size; otherwise it is stretched over the piece
  FIELDS(color, texture, tile)
};

/// A plain piece of a screen, one unit wide and high.
class ScreenShape : public Graphic {
 public:
  ScreenMaterial material;
  float radius = 0;  // of its corners; 0.5 makes a disc
  FIELDS_AND(Graphic, material, radius)

  Rect Area() const override { return {{-0.5f, -0.5f}, {0.5f, 0.5f}}; }
  void Draw(Flat& flat) override;

 private:
  void DrawTiles(Flat& flat, Flat::Paint paint) const;
};
