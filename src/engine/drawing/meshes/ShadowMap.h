#pragma once
#include <optional>
#include <vector>

#include "engine/drawing/Light.h"
#include "engine/drawing/View.h"
#include "engine/drawing/gl/Gl.h"

/// Which places the light reaches: a picture of depths, taken from where the light comes from.
class ShadowMap {
 public:
  /// How the light sees what a camera sees. The boxes are around all that is in the camera's view.
  static View Look(const Light& light, const View& camera, const std::vector<Box>& shown, int mapSize);

  /// Begins a new one; what is drawn until End casts shadows.
  void Begin(int mapSize);
  void End();
  void Bind(int unit) const;

 private:
  int size = 0;
  GlTexture depth;
  GlFramebuffer framebuffer;
};
