#pragma once
#include "engine/drawing/gl/Gl.h"

/// Where a picture grows before it is shown. With several samples a pixel its edges are smooth; then it is drawn in one
/// place and finished in another.
class Target {
 public:
  void Fit(int newWidth, int newHeight, int newSamples = 1);

  /// Everything that follows is drawn here.
  void Bind() const;
  /// Makes what was drawn so far readable: through Color and Depth, CopyTo and Read.
  void Finish(bool withDepth = false) const;

  GLuint Color() const { return color; }
  GLuint Depth() const { return depth; }
  /// Copies the depths drawn so far into another target of the same size.
  void CopyDepthTo(const Target& other) const;
  /// Copies the finished colour into another framebuffer, 0 being the window's.
  void CopyTo(GLuint other, int otherWidth, int otherHeight) const;
  void CopyTo(const Target& other) const { CopyTo(other.finished, other.width, other.height); }
  /// Empty when nothing was ever drawn.
  Picture Read() const;

  int Width() const { return width; }
  int Height() const { return height; }

 private:
  int width = 0, height = 0, samples = 0;
  GlFramebuffer finished, rough;
  GlTexture color, depth;
  GlRenderbuffer roughColor, roughDepth;  // with several samples
};
