#pragma once
#include "engine/drawing/View.h"
#include "engine/drawing/gl/ScreenPass.h"
#include "engine/drawing/gl/Target.h"

/// Blurs what is out of focus in a picture that is otherwise done.
class Defocus {
 public:
  Defocus();

  /// `aperture` and `focus` are those of a camera.
  void Blur(const Target& picture, const View& view, float aperture, float focus);

 private:
  void Soften(const Target& from, const Target& to, Vector2 step);

  ScreenPass gather, soften, mix;
  Target small, other;
  Target whole;  // for the depths, which cannot be read where they are written
};
