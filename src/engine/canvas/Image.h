#pragma once
#include "engine/drawing/flat/Graphic.h"

/// A picture, or a plain panel, that fills its area on a canvas.
class Image : public Graphic {
 public:
  std::shared_ptr<Texture> texture;  // none for a plain panel
  Rect part{{0, 0}, {1, 1}};         // of the texture, in shares

  /// The edges of a nine-slice picture, in pixels of the texture. They keep their size while the middle stretches.
  struct Edges {
    float left = 0, low = 0, right = 0, high = 0;
    FIELDS(left, low, right, high)
  };
  Edges edges;
  float edgeScale = 1;  // canvas units to one pixel of the edges

  bool keepsShape = false;    // fits the picture into the area instead of stretching it
  bool isSilhouette = false;  // only its outline shows, filled with the colour

  float radius = 0;  // of round corners
  float soft = 0;    // how far it fades inwards from its edge
  float ring = 0;    // when set, only a border of that width is drawn

  /// How much of it is there: 1 all. The rest is cut off at its right or upper end, or as a clock's hand would.
  enum class Fill { Right, Up, Clockwise };
  Fill fill = Fill::Right;
  float amount = 1;

  FIELDS_AND(Graphic, texture, part, edges, edgeScale, keepsShape, isSilhouette, radius, soft, ring, fill, amount)

  Rect Area() const override { return area; }
  void Fit(const Rect& newArea) override { area = newArea; }
  void Draw(Flat& flat) override;

 private:
  void DrawSlices(Flat& flat, Color shown) const;
  void DrawSector(Flat& flat, const Rect& whole, const Flat::Paint& paint) const;

  Rect area{{-50, -50}, {50, 50}};
};
