#pragma once
#include "engine/base/Geometry.h"
#include "engine/drawing/gl/Texture.h"

/// How a surface looks. Materials from data files are shared, so whoever changes one changes all that wear it; ask a
/// renderer for its Own copy to change that one alone.
class Material {
 public:
  Color color;                     // tints the texture, and whatever the mesh leaves to be coloured
  Color emission{0, 0, 0, 1};      // light that it gives off by itself
  float metal = 0, gloss = 0.35f;  // 0 to 1; painted parts of a mesh have their own

  /// On a mesh's first part, the colour shows where the texture is see-through. Further parts lie over the first one
  /// like labels and show what is below.
  std::shared_ptr<Texture> texture;
  Vector2 tiling{1, 1}, offset;  // how often it repeats, and where it begins
  bool repeats = true;           // otherwise it shows once, and nothing beyond its edges
  float tile = 0;                // not 0: it covers every side in tiles of that size, in metres, wherever it should lie

  /// Maps of bent normals, for folds and creases, and how strong they are.
  std::shared_ptr<Texture> crease, secondCrease;
  float creaseDepth = 0, secondCreaseDepth = 0;

  float thickness = 0;  // puffs the skin up along its normals, in metres

  bool isLit = true;          // otherwise colours show as they are
  bool isSeeThrough = false;  // the texture's opacity counts on the first part, too
  bool isTwoSided = false;
  /// One sees through it, but not to other such parts of the same top object: together they look like one skin.
  bool hidesInside = false;
  int queue = 0;  // lower ones are drawn first; 0 stands for 2000, or for 3000 when one sees through it

  /// A piece of shader of the game's own that paints the surface before it is lit: "shaders/Grid" is shaders/Grid.glsl.
  ///
  ///   uniform vec4 lineColor;
  ///   uniform sampler2D cells;
  ///   void Paint(inout Skin skin) { skin.color = mix(skin.color, lineColor, texture(cells, skin.place).r); }
  ///
  /// A Skin has color, with opacity; place, the texture coordinates; point, on the mesh at rest; metal, gloss and glow.
  std::string shader;
  struct Value {
    std::string name;
    Color value;
    FIELDS(name, value)
  };
  struct Map {
    std::string name;
    std::shared_ptr<Texture> texture;
    FIELDS(name, texture)
  };
  std::vector<Value> values;  // what its uniforms are
  std::vector<Map> maps;
  void Set(std::string_view name, Color value);
  void Set(std::string_view name, std::shared_ptr<Texture> texture);
  Color Get(std::string_view name) const;

  FIELDS(color, emission, metal, gloss, texture, tiling, offset, repeats, tile, crease, secondCrease, creaseDepth,
         secondCreaseDepth, thickness, isLit, isSeeThrough, isTwoSided, hidesInside, queue, shader, values, maps)

  /// The material in a data file, the same one for everybody: "materials/Wood" is materials/Wood.json. A plain grey
  /// one, and a line in the log, when it is missing.
  static std::shared_ptr<Material> Load(const std::string& path);
  /// The resource path; empty for one made at run time.
  const std::string& Path() const { return path; }

 private:
  friend class MeshRenderer;
  std::string path;
  uint32_t owner = 0;  // the renderer whose own copy it is
};

/// Template data names a material by its resource path, or describes it right there.
template <>
struct LinkText<std::shared_ptr<Material>> {
  static std::string Read(std::shared_ptr<Material>& material, const std::string& text, Object*);
  static std::string Write(const std::shared_ptr<Material>& material, const Object*);
};
