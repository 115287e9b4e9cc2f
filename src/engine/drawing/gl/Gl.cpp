/*
 * Builds shader programs on first use and reads pixels back from the graphics card. A program
 * remembers the context it was compiled in, so Use compiles again after a new context opens. A
 * failure is remembered too, so a broken program is not compiled again on every use.
 */
#include "engine/drawing/gl/Gl.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Names.h"

static GLuint CompileShader(GLenum kind, const std::string& text, std::string& problem) {
  const GLuint shader = glCreateShader(kind);
  const char* start = text.c_str();
  glShaderSource(shader, 1, &start, nullptr);
  glCompileShader(shader);
  GLint isFine = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
  // A failed shader is still returned; linking then fails, and Compile reports the words gathered
  // here.
  if (!isFine) {
    char words[1000] = "";
    glGetShaderInfoLog(shader, sizeof words, nullptr, words);
    problem += words;
  }
  return shader;
}

Program::~Program() {
  // A name from an earlier context may by now belong to something else, so it must not be deleted.
  if (program && context == openContext) glDeleteProgram(program);
}

bool Program::Use() {
  if (context != openContext) Compile();
  if (!isBroken) glUseProgram(program);
  return !isBroken;
}

void Program::Compile() {
  // The version has to be the very first line, so the defines follow it.
  const std::string start =
      "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n" +
      sources.defines;
  std::string problem;
  program = glCreateProgram();
  context = openContext;
  for (const GLuint shader : {CompileShader(GL_VERTEX_SHADER, start + sources.vertex, problem),
                              CompileShader(GL_FRAGMENT_SHADER, start + sources.fragment, problem)}) {
    glAttachShader(program, shader);
    glDeleteShader(shader);  // as soon as the program goes
  }
  glLinkProgram(program);
  GLint isLinked = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
  isBroken = !isLinked;
  if (isBroken) return Log::Error("The shader \"" + sources.name + "\" cannot be used: " + problem);

  // A shader that does not use a block has no index for it, and the block is passed over.
  for (const NamedValue& block : NamesOf<GlBlock>())
    if (const GLuint index = glGetUniformBlockIndex(program, block.name.c_str()); index != GL_INVALID_INDEX)
      glUniformBlockBinding(program, index, GLuint(block.value));
  // Plain uniforms go to the program in use, so this must come before the texture units are set.
  glUseProgram(program);
  for (size_t unit = 0; unit < sources.textures.size(); ++unit)
    glUniform1i(Place(sources.textures[unit].c_str()), GLint(unit));
}

Picture ReadPixels(int width, int height) {
  Picture picture(width, height);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  // Opacity 0 would divide by zero, and 255 changes nothing. The limit of 255 catches colours
  // brighter than their opacity allows.
  for (Pixel& pixel : picture.pixels)
    if (pixel.a > 0 && pixel.a < 255)
      for (uint8_t* channel : {&pixel.r, &pixel.g, &pixel.b})
        *channel = uint8_t(std::min((*channel * 255 + pixel.a / 2) / pixel.a, 255));
  return picture;
}
