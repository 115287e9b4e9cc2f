#pragma once
#include <GLES3/gl3.h>

#include <string>
#include <utility>
#include <vector>

#include "engine/drawing/gl/Picture.h"

// The thin layer between our drawing code and OpenGL ES 3. Only the .cpp files of this folder include it.

/// The number of the OpenGL context that is open; 0 while there is none. Each new one has a new number.
inline uint32_t openContext = 0;

/// An OpenGL object. It lives and dies with the context in which it was made, so whoever owns one asks `Make` before
/// each use and fills it anew when that says so.
template <auto create, auto remove>
class GlObject {
 public:
  GlObject() = default;
  GlObject(GlObject&& other) noexcept : name(std::exchange(other.name, 0)), context(other.context) {}
  GlObject& operator=(GlObject&& other) noexcept {
    std::swap(name, other.name);
    std::swap(context, other.context);
    return *this;
  }
  ~GlObject() { Drop(); }

  bool Exists() const { return name && context == openContext; }
  /// Makes sure that it exists; true when it is new.
  bool Make() {
    if (Exists()) return false;
    create(1, &name);
    context = openContext;
    return true;
  }
  void Drop() {
    if (Exists()) remove(1, &name);
    name = 0;
  }
  operator GLuint() const { return name; }

 private:
  GLuint name = 0;
  uint32_t context = 0;
};

using GlBuffer = GlObject<&glGenBuffers, &glDeleteBuffers>;
using GlTexture = GlObject<&glGenTextures, &glDeleteTextures>;
using GlVertexArray = GlObject<&glGenVertexArrays, &glDeleteVertexArrays>;
using GlFramebuffer = GlObject<&glGenFramebuffers, &glDeleteFramebuffers>;
using GlRenderbuffer = GlObject<&glGenRenderbuffers, &glDeleteRenderbuffers>;

/// The uniform blocks that shaders share, by name; the value is the binding point.
enum class GlBlock { Frame, Place, Surface };

/// A vertex and a fragment shader that work together.
class Program {
 public:
  struct Sources {
    std::string name;     // for the log
    std::string defines;  // lines of "#define"
    std::string vertex, fragment;
    std::vector<std::string> textures;  // the variables that stand for texture units 0, 1, 2...
  };
  explicit Program(Sources sources) : sources(std::move(sources)) {}
  ~Program();
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

  /// Makes it the one that draws; compiles it first when needed. False when that fails, which is logged once.
  bool Use();
  /// Where a plain uniform is, for the rare ones that are not in a block.
  GLint Place(const char* uniform) const { return glGetUniformLocation(program, uniform); }

 private:
  void Compile();

  Sources sources;
  GLuint program = 0;
  uint32_t context = 0;
  bool isBroken = false;
};

/// The picture in the framebuffer that is bound for reading, with its colours no longer multiplied by their opacity.
Picture ReadPixels(int width, int height);
