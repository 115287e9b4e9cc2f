#pragma once
#include <span>

#include "engine/drawing/meshes/MeshData.h"

/// Changes to shapes in memory.
struct MeshModifier {
  /// One rigid mesh of one part, made of the first parts of all, each placed by the pose of the same index.
  static MeshData CombineMeshes(std::span<const MeshData> meshes, std::span<const Pose> transforms);

  /// Drops the triangles of the first part whose three corners all look in one of these directions, like the side of a
  /// box that nobody can see. The vertices stay; their normals are worked out anew.
  static MeshData& RemoveFaces(MeshData& mesh, std::span<const Vector3> removalNormals);
};
