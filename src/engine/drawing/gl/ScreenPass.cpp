/*
 * Runs a fragment shader over the whole framebuffer: Begin selects the program and its textures,
 * the caller may then set uniforms, and Fill draws.
 */
#include "engine/drawing/gl/ScreenPass.h"

// Vertices 0, 1 and 2 land on (-1, -1), (3, -1) and (-1, 3), one triangle that covers the whole
// screen.
static const char vertexShader[] = R"(
out vec2 place;
void main() {
  place = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.;
  gl_Position = vec4(place * 2. - 1., 0, 1);
}
)";

ScreenPass::ScreenPass(std::string name, std::string fragment, std::vector<std::string> textures)
    : program(
          {std::move(name), "", vertexShader, "in vec2 place;\nout vec4 result;\n" + fragment, std::move(textures)}) {}

bool ScreenPass::Begin(std::initializer_list<GLuint> textures) {
  if (!program.Use()) return false;
  GLenum unit = GL_TEXTURE0;
  // The order must match the names given to the constructor.
  for (const GLuint texture : textures) {
    glActiveTexture(unit++);
    glBindTexture(GL_TEXTURE_2D, texture);
  }
  return true;
}

void ScreenPass::Fill() {
  // These settings stay off afterwards, depth writing included.
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glDepthMask(false);
  nothing.Make();
  glBindVertexArray(nothing);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}
