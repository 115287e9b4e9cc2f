#pragma once
#include "engine/drawing/gl/Gl.h"

/// Computes each pixel of the bound framebuffer, or of its scissored part, from other pictures. The fragment shader
/// gets its place, from 0 to 1, as `place`.
class ScreenPass {
 public:
  ScreenPass(std::string name, std::string fragment, std::vector<std::string> textures);

  /// Makes it ready, so that its uniforms can be set; false when it cannot be used.
  bool Begin(std::initializer_list<GLuint> textures);
  GLint Place(const char* uniform) const { return program.Place(uniform); }
  void Fill();

 private:
  Program program;
  GlVertexArray nothing;  // it needs no vertices
};
