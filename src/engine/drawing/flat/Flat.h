#pragma once
#include <optional>
#include <vector>

#include "engine/drawing/View.h"
#include "engine/drawing/gl/Texture.h"

/// Collects flat things: panels, pictures, letters, sprites, soft spots, particles. Each is a quad somewhere in the
/// world, and what comes later covers what came before. However mixed they are, they are drawn in one go, or in a few
/// when they use many textures.
///
///   flat.LayOn(shelf->WorldPose());  // x to the right, y up
///   flat.Panel({{-2, -1}, {2, 1}}, {.color = {1, 1, 1, 0.9f}}, 0.3f);
///   flat.Panel({{-1, -1}, {1, 1}}, {.texture = face.get()});
class Flat {
 public:
  explicit Flat(const View& view) : view(view) {}

  /// The camera for which this is. A sheet along view.right and view.up faces it.
  const View& view;

  /// A plane in the world with its own measure: the point (x, y) is at origin + right * x + up * y.
  struct Sheet {
    Vector3 origin, right{1, 0, 0}, up{0, 1, 0};

    Sheet() = default;
    Sheet(Vector3 origin, Vector3 right, Vector3 up) : origin(origin), right(right), up(up) {}
    Sheet(const Pose& pose)
        : Sheet(pose.position, pose.rotation * Vector3{pose.scale.x, 0, 0},
                pose.rotation * Vector3{0, pose.scale.y, 0}) {}
    Vector3 At(Vector2 point) const { return origin + right * point.x + up * point.y; }
  };
  /// The sheet on which all that follows lies.
  void LayOn(const Sheet& newSheet) { sheet = newSheet; }

  /// Shows only what lies within an area of a sheet, until the next call. It may be another sheet than that of the
  /// things themselves. For a clip within a clip pass what both have in common.
  void Clip(const Sheet& frame, const Rect& area) { clip = Frame{frame, area}; }
  void ClipNothing() { clip.reset(); }

  static constexpr Rect whole{{0, 0}, {1, 1}};
  struct Paint {
    Color color;                       // opacity is not multiplied in; tints the texture
    const Texture* texture = nullptr;  // must stay until the frame is drawn
    Rect part = whole;                 // of the texture: (0, 0) is its lower left, (1, 1) its upper right corner
    float glow = 0;                    // 0 covers what lies below, 1 adds its light to it
    bool isSilhouette = false;         // of the texture, only its outline counts, which the colour fills
  };

  /// A rectangle, plain or with a picture, with round corners if wanted. `soft` is how far it fades inwards from its
  /// edge. With a `ring`, only a border of that width is drawn.
  void Panel(const Rect& area, const Paint& paint, float radius = 0, float soft = 0, float ring = 0);

  /// What lies of such a panel between four points: lower left, lower right, upper left, upper right. A triangle has
  /// its last point twice.
  void PanelPart(const Rect& area, const std::array<Vector2, 4>& points, const Paint& paint, float radius = 0,
                 float soft = 0, float ring = 0);

  /// A disc that is full up to the share `core` of its radius and fades from there.
  void Spot(Vector2 centre, Vector2 half, const Paint& paint, float core = 0);

  /// A corner of a quad that need not be a rectangle.
  struct Corner {
    Vector2 point;  // on the sheet
    Vector2 part;   // in the texture
    Color color;
  };
  /// Lower left, lower right, upper left, upper right. A triangle has its last corner twice.
  using Corners = std::array<Corner, 4>;

  /// A piece of ribbon that runs freely through space, on no sheet, between two edges. The texture runs along it.
  struct Edge {
    Vector3 left, right;
    float place = 0;  // along the texture, 0 to 1
    Color color;
  };
  void Ribbon(const Edge& from, const Edge& to, const Texture* texture, float glow = 0);

  /// A letter whose mask holds distances: 0.5 at its edge, more inside. `weight` moves the edge in those
  /// terms: a bolder letter in another colour, drawn first, is an outline.
  void Letter(const Corners& corners, const Texture* mask, float weight = 0);

  // --- for the drawing code

  struct Vertex {
    Vector3 position;  // from the eye
    Vector2 part;
    Vector2 inside, half;                  // the place in a box that masks it, from its centre, and the box's size
    float radius = 0, soft = 0, ring = 0;  // of that box; `soft` is a letter's weight
    Vector2 clip;                          // -1 to 1 is within the clip
    std::array<uint8_t, 4> color;          // not multiplied
    std::array<uint8_t, 4> kind;           // texture unit, whether it is a letter, glow, silhouette
  };
  std::vector<Vertex> vertices;          // four a quad
  std::vector<const Texture*> textures;  // one a quad

 private:
  struct Frame {
    Sheet sheet;
    Rect area;
  };
  Vertex& Add(const Corner& corner, float glow) { return Add(sheet.At(corner.point), corner.part, corner.color, glow); }
  Vertex& Add(Vector3 point, Vector2 part, Color color, float glow);

  Sheet sheet;
  std::optional<Frame> clip;
};
