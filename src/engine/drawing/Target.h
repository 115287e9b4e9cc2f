#pragma once
#include "engine/drawing/Gl.h"

/// Where a picture grows before it is copied to where it is seen: colour and depth on the graphics card.
class Target {
 public:
  /// Gives it that size. With more than one sample a pixel its edges become smooth, but it can only be copied from;
  /// with one, its colour and depth are textures.
  void Fit(int width, int height, int samples = 1);

  /// Everything that follows is drawn here.
  void Bind() const;
  /// Copies its colour, and its depth if wanted, to another one of the same size.
  void CopyTo(const Target& other, bool withDepth = false) const;
  /// Copies its colour into a texture of the same size, or to the window (0) at any size.
  void CopyTo(GLuint framebuffer, int width, int height) const;

  /// Its colour, for one with one sample; empty without a window.
  Picture Read() const;

  GLuint Color() const { return color; }
  GLuint Depth() const { return depth; }
  int Width() const { return width; }
  int Height() const { return height; }

 private:
  int width = 0, height = 0, samples = 0;
  GlFramebuffer framebuffer;
  GlTexture color, depth;               // with one sample
  GlRenderbuffer manyColor, manyDepth;  // with more
};
