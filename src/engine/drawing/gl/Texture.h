#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/drawing/gl/Picture.h"

/// Pixels to draw with. They stay readable and writable here; what has changed goes to the graphics card before the
/// next use. On meshes a smooth texture repeats, on everything flat it ends at its edges.
class Texture {
 public:
  /// Smooth is for looks. Points keep hard pixels and never repeat: for grids and marks, one pixel a cell.
  enum class Filter { Smooth, Points };

  explicit Texture(Picture picture, Filter filter = Filter::Smooth);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  /// One 8-bit value a pixel, all 0 at first: the distance fields of letters. See WriteMask.
  static std::shared_ptr<Texture> Mask(int width, int height);
  /// One for cameras to draw into.
  static std::shared_ptr<Texture> Target(int width, int height);

  /// The texture in a file, the same one for everybody: "pictures/Rug" is pictures/Rug.png. When it is missing or
  /// damaged, that is logged and a grey chequered one stands in. Names that begin with "live/" are no files but
  /// targets, through which template data ties a camera to whatever shows its picture.
  static std::shared_ptr<Texture> Load(const std::string& path);
  /// All in that folder, sorted by name.
  static std::vector<std::shared_ptr<Texture>> LoadAll(const std::string& folder);

  int Width() const { return picture.width; }
  int Height() const { return picture.height; }
  /// The resource path; empty for a texture made at run time.
  const std::string& Path() const { return path; }

  /// What was put in; nothing for masks and targets.
  const Picture& Pixels() const { return picture; }
  /// The same, to change it. Ask again for each change.
  Picture& Edit();
  /// Replaces part of a mask; `values` begins with the lowest row and has no gaps.
  void WriteMask(int x, int y, int width, int height, const uint8_t* values);
  /// What a camera drew into a target; an empty picture when there is no window.
  Picture ReadBack() const;

  // --- for the drawing code

  /// Makes it the texture of that unit.
  void Bind(int unit) const;
  /// The OpenGL name, made when needed.
  uint32_t Name() const;
  bool HasPoints() const { return filter == Filter::Points; }

 private:
  enum class Kind { Painted, Mask, Target };
  Texture(Kind kind, int width, int height);
  void Upload() const;

  Kind kind;
  Filter filter = Filter::Smooth;
  std::string path;
  Picture picture;  // masks and targets use only its size
  std::vector<uint8_t> mask;

  struct Card;
  std::unique_ptr<Card> card;                 // its copy on the graphics card
  mutable int firstChanged = 0, pastChanged;  // rows
};

/// Template data names a texture by its resource path.
template <>
struct LinkText<std::shared_ptr<Texture>> {
  static std::string Read(std::shared_ptr<Texture>& texture, const std::string& path, Object*) {
    texture = path.empty() ? nullptr : Texture::Load(path);
    return "";
  }
  static std::string Write(const std::shared_ptr<Texture>& texture, const Object*) {
    return texture ? texture->Path() : "";
  }
};
