#pragma once
#include <filesystem>
#include <functional>

#include "engine/base/Geometry.h"
#include "engine/drawing/gl/Picture.h"

// Pictures as stacks of flat shapes with soft edges. A shape is the distance to it: below zero inside.

/// Paints one point of a picture.
class Brush {
 public:
  /// `edge` is the width over which a shape fades out.
  explicit Brush(float edge) : edge(edge) {}

  void Fill(float distance, Color with, float strength = 1);
  void Wipe(float distance);
  /// Lays what another brush painted over this one.
  void Lay(const Brush& top) { Fill(-1, top.color, top.color.a); }

  const float edge;
  Color color{0.2f, 0.13f, 0.22f, 0};  // unpainted places keep ink below their transparency, so that edges stay dark
};

/// The colours that all dogs share. Never pure black or white.
inline constexpr Color ink{0.2f, 0.13f, 0.22f}, white{1, 0.99f, 0.96f};

/// A picture of the area from `low` to `high`, point by point.
Picture Paint(int width, int height, Vector2 low, Vector2 high, const std::function<void(Brush&, Vector2)>& at);

/// Writes "Dog/Faces/Plain.png" below the folder of the build's resources, which is the program's one argument.
class Album {
 public:
  Album(int count, char** arguments);
  void Add(const std::string& path, const Picture& picture) const;

 private:
  std::filesystem::path folder;
};

// --- shapes

/// An ellipse; a power above 2 squares it, one below 2 makes it pointed.
float Disc(Vector2 p, Vector2 radius, float power = 2);
inline float Disc(Vector2 p, float radius) {
  return p.Length() - radius;
}
/// A thick line from a to b, thinner or thicker towards b.
float Line(Vector2 p, Vector2 a, Vector2 b, float radius, float radiusAtEnd);
inline float Line(Vector2 p, Vector2 a, Vector2 b, float radius) {
  return Line(p, a, b, radius, radius);
}
/// A star or flower with rounded tips.
float Star(Vector2 p, float radius, float waist, int tips);
float Heart(Vector2 p, float size);
Vector2 Turn(Vector2 p, float degrees);
/// The distance to the nearest of all places that lie `every` apart.
inline float Wrap(float distance, float every) {
  return std::remainder(distance, every);
}
inline Vector2 Wrap(Vector2 p, Vector2 every) {
  return {std::remainder(p.x, every.x), std::remainder(p.y, every.y)};
}
