#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Geometry.h"

/// The solid things of one place, from which its ground is found.
struct GroundShapes {
  /// An upright box, however it is turned.
  struct Block {
    Vector3 corners[4];  // of its floor plan, one after the other
    float low, high;
    bool isWalkable;  // its top is ground; otherwise it is only in the way
  };
  /// Seen from outside, the corners run clockwise.
  struct Triangle {
    int corners[3];
    bool isWalkable;
  };

  std::vector<Block> blocks;
  std::vector<Triangle> triangles;
  std::vector<Vector3> corners;  // of triangles

  void AddBox(const Pose& pose, const Box& box, bool isWalkable);
  void AddMesh(const Pose& pose, const std::vector<Vector3>& points, const std::vector<uint32_t>& indices,
               bool isWalkable);
  void Add(const GroundShapes& other);

  bool IsEmpty() const { return blocks.empty() && triangles.empty(); }
  Box Bounds() const;
  void MoveBy(Vector3 way);

  /// Equal for equal shapes, and for no others that ever meet.
  uint64_t Fingerprint() const;
};
