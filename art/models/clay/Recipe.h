#pragma once
#include <filesystem>
#include <map>
#include <stdexcept>

#include "Shape.h"
#include "engine/drawing/meshes/MeshData.h"

/// A model as a few lines of text; the README beside the recipes explains the language. Pieces of one paint melt into
/// one soft skin, and two skins meet in a crisp crease.
struct Recipe {
  struct Paint {
    Color color{1, 1, 1, 0};  // opacity 0: tints the colour that the game gives the model
    float gloss = 0.35f, metal = 0, glow = 0;
  };
  struct Skin {
    Paint paint;
    std::vector<Shape> shapes;

    float Distance(Vector3 point) const;
    Box Bounds() const;
  };
  /// A picture on the front of the model, bent round an upright jar. It gets a further part of the mesh, drawn over the
  /// first one, with the triangles that it touches.
  struct Label {
    float axis = 0, radius = 1;  // x of the jar's middle
    Vector2 low, high;           // the picture's corners: length to the viewer's right, height
  };
  /// Pictures that wrap the whole model: their left half from one end of the trunk to the other, their height once
  /// round it. Each of the parts has all triangles.
  struct Coat {
    float low = 0, high = 0;
    int parts = 0;
  };

  std::vector<Skin> skins;
  Skin neighbours;  // other models that darken the places where they touch this one
  std::vector<Label> labels;
  Coat coat;
  std::vector<MeshData::Bone> bones;
  float cell = 0.03f;        // the grid on which the surface is found; nothing may be thinner than 1.5 cells
  float tolerance = 0.008f;  // how far the triangles may leave the surface
  float jointWidth = 0.12f;  // where two bones share the skin
  bool isGrounded = false;   // stands on y = 0 and darkens towards it

  /// Whether the side z < 0 is the mirror image of the other one.
  bool IsSymmetric() const;

  /// To the nearest skin.
  float Distance(Vector3 point) const;

  /// To the nearest thing, neighbours and ground included.
  float DistanceToAnything(Vector3 point) const;
};

/// What is wrong with a recipe, as one sentence that names the file and line.
struct RecipeError : std::runtime_error {
  using runtime_error::runtime_error;
};

class RecipeReader {
 public:
  void Read(const std::filesystem::path& file);

  Recipe recipe;
  std::vector<std::filesystem::path> files;  // all that were read

 private:
  void ReadLine(std::istream& line, const std::filesystem::path& folder);
  void ReadPaint(std::istream& line);
  void ReadLabel(std::istream& line);
  void ReadCoat(std::istream& line);
  void ReadBone(std::istream& line);
  void ReadChain(std::istream& line);
  void ReadShape(Shape::Kind kind, std::istream& line, std::vector<Shape>& to, bool cuts);
  void ReadOption(Shape& shape, const std::string& word, std::istream& line);
  Color FindColor(const std::string& name) const;

  std::map<std::string, Color> palette;
  Shape usual;  // options on a line of their own hold for the shapes that follow
};
