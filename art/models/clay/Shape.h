#pragma once
#include <vector>

#include "engine/base/Geometry.h"

/// One piece of clay, given by how far any point is from its surface.
struct Shape {
  enum class Kind { Ball, Box, Drum, Ring, Tube };
  struct Stop {  // of a tube
    Vector3 at;
    float radius;
    Stop operator+(const Stop& b) const { return {at + b.at, radius + b.radius}; }
    Stop operator-(const Stop& b) const { return {at - b.at, radius - b.radius}; }
    Stop operator*(float by) const { return {at * by, radius * by}; }
  };

  Kind kind = Kind::Ball;
  Vector3 at;
  Vector3 size;         // half sizes; of a drum: lower radius, half height, upper radius; of a ring: radius, thickness
  float roundness = 0;  // radius of the edges of a box or drum
  Quaternion unturn;    // from the recipe's space into the shape's own
  std::vector<Stop> stops;      // of a tube, close enough together to look smooth
  Vector3 squash{1, 1, 1};      // makes a tube flat
  bool hasMirrorImage = false;  // on the other side of z = 0
  int copies = 1;               // about the upright axis
  float melt = 0.05f;           // width of the seam with what was there before
  bool cuts = false;            // takes clay away

  /// Below zero inside; true near the surface and roughly right elsewhere.
  float Distance(Vector3 point) const;

  /// Around the shape with all its copies.
  Box Bounds() const;

 private:
  float DistanceOfOne(Vector3 point) const;
};

/// The soft union that gives clay its look: the smaller distance, less what fills the seam of this width.
float Melt(float a, float b, float width);
