#pragma once
#include "engine/drawing/meshes/Mesh.h"

/// The shapes that pipes are shown with: a square with round corners, drawn along the way of a piece. All pipes share
/// them.
struct PipeMeshes {
  using Shared = const std::shared_ptr<Mesh>&;
  static Shared Straight();
  static Shared Long();
  static Shared Elbow();
  /// Rings around y: one for a seam, and a long one that reaches through a wall.
  static Shared Collar();
  static Shared Mouth();

  /// The place on an elbow's axis after that share of its way. Its y looks ahead, its z to the inside of the bend.
  static Pose OnElbow(float share);
};
