#pragma once
#include "engine/drawing/Renderer.h"

/// A flat thing that stands in the world by itself like any renderer, or lies on a canvas, which then draws it in its
/// turn: pictures, texts, parts of buttons.
class Graphic : public Renderer {
 public:
  Color color;
  /// Whether the pointer can meet it, or passes through to what lies below.
  bool catchesPointer = true;
  FIELDS_AND(Renderer, color, catchesPointer)

  /// Multiplied into its colour by whoever shows a state with it: a button that is pressed.
  Color tint;

  /// What it covers, as seen from its object.
  virtual Rect Area() const = 0;
  /// The layout gave it another area to fill.
  virtual void Fit(const Rect&) {}

 protected:
  Color ShownColor() const { return color * tint * Color{1, 1, 1, opacity}; }

 private:
  friend class Canvas;
  float opacity = 1;  // of the groups that it belongs to
};
