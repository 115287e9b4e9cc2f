/*
 * Builds figures as functions that give a point's distance, negative inside, so that small figures
 * can be joined, turned or mirrored into larger ones before anything is painted. Strokes underlie
 * the arcs, the arrows and the rims of solid figures. Each function holds copies of its points and
 * shapes and so outlives the call that made it.
 */
#pragma once
#include "Brush.h"

// What signs and cursors are put together from.

using Shape = std::function<float(Vector2)>;  // the distance to it, in a square from -1 to 1

inline constexpr float pen = 0.13f;

inline Shape Stroke(std::vector<Vector2> points, float radius = pen) {
  return [=](Vector2 p) {
    // Further than anything in the square; also the result for fewer than two points.
    float nearest = 9;
    for (size_t i = 1; i < points.size(); ++i) nearest = std::min(nearest, Line(p, points[i - 1], points[i], radius));
    return nearest;
  };
}

inline Shape Together(std::vector<Shape> shapes) {
  return [=](Vector2 p) {
    float nearest = 9;
    for (const Shape& shape : shapes) nearest = std::min(nearest, shape(p));
    return nearest;
  };
}

inline Shape Turned(Shape shape, float degrees) {
  return [=](Vector2 p) { return shape(Turn(p, degrees)); };
}

inline Shape Mirrored(Shape shape) {
  return [=](Vector2 p) { return shape({-p.x, p.y}); };
}

/// Filled, with round corners; the points go against the clock and bulge nowhere inwards.
inline Shape Solid(std::vector<Vector2> points) {
  // Closes the outline for the loop and the rim below; there must be at least one point.
  points.push_back(points.front());
  return [=, edge = Stroke(points)](Vector2 p) {
    for (size_t i = 1; i < points.size(); ++i) {
      const Vector2 side = points[i] - points[i - 1], to = p - points[i - 1];
      // Right of a side means outside, where the rim adds a border as wide as the pen.
      if (side.x * to.y < side.y * to.x) return edge(p);
    }
    // Not a true depth, so a ring cannot be made from it with abs.
    return -1.f;
  };
}

inline Shape Arc(Vector2 centre, float radius, float fromDegrees, float toDegrees, float thickness = pen) {
  std::vector<Vector2> points;
  // A full circle becomes 24 straight pieces of 15 degrees.
  for (int i = 0; i <= 24; ++i) {
    const float angle = Mix(fromDegrees, toDegrees, float(i) / 24) * pi / 180;
    points.push_back(centre + Vector2{std::cos(angle), std::sin(angle)} * radius);
  }
  return Stroke(points, thickness);
}

inline Shape Oval(Vector2 centre, Vector2 radius, float power = 2) {
  return [=](Vector2 p) { return Disc(p - centre, radius, power); };
}

/// Leads up from the middle.
inline Shape ArrowUp() {
  return Together({Stroke({{0, 0}, {0, 0.75f}}, 0.09f), Stroke({{-0.24f, 0.52f}, {0, 0.78f}, {0.24f, 0.52f}}, 0.09f)});
}

/// Points to all four sides.
inline Shape MoveArrows() {
  const Shape spoke = ArrowUp();
  return Together({spoke, Turned(spoke, 90), Turned(spoke, 180), Turned(spoke, 270)});
}

inline Shape TurnArrow() {
  return Together({Arc({}, 0.56f, 40, 320, 0.11f), Stroke({{0.12f, 0.3f}, {0.54f, 0.3f}, {0.54f, 0.72f}}, 0.11f)});
}
