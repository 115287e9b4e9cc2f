#pragma once
#include "engine/drawing/flat/Graphic.h"

/// A picture cut from a texture, the point that it stands on and turns about, and how large it is in the world.
struct Sprite {
  std::shared_ptr<Texture> texture;
  Rect part{{0, 0}, {1, 1}};  // of the texture, in shares
  Vector2 pivot{0.5f, 0.5f};  // in shares of that part
  float pixelsPerMetre = 100;
  FIELDS(texture, part, pivot, pixelsPerMetre)

  explicit operator bool() const { return texture != nullptr; }
  /// In metres.
  Vector2 Size() const;
};

/// Shows a sprite where its object is, upright on the object's x and y axes.
class SpriteRenderer : public Graphic {
 public:
  Sprite sprite;
  bool isMirrored = false;  // left and right swapped
  FIELDS_AND(Graphic, sprite, isMirrored)

  Rect Area() const override;
  std::optional<Box> Bounds() override;
  void Draw(Flat& flat) override;
};
