/*
 * Joins several meshes into one, or takes faces off a mesh in place. Both work on the first part
 * alone and give a mesh without a part list, which FirstPart then reads as a single whole.
 */
#include "dog/genome/developer/MeshModifier.h"

/// Further parts are labels, which lie over the first one.
static std::span<const uint32_t> FirstPart(const MeshData& mesh) {
  const std::span<const uint32_t> all = mesh.indices;
  return mesh.parts.empty() ? all : all.subspan(mesh.parts[0].first, mesh.parts[0].count);
}

MeshData MeshModifier::CombineMeshes(std::span<const MeshData> meshes, std::span<const Pose> transforms) {
  MeshData whole;
  // The shorter of the two lists decides how many meshes are joined.
  for (size_t i = 0; i < std::min(meshes.size(), transforms.size()); ++i) {
    const Pose& pose = transforms[i];
    const Pose stretch{.scale = pose.scale};
    // Corner numbers count from the start of their own mesh: behind 8 vertices, corner 2 becomes
    // 10.
    const uint32_t start = uint32_t(whole.vertices.size());
    for (const MeshData::Vertex& vertex : meshes[i].vertices)
      whole.vertices.push_back({pose.Outward(vertex.position),
                                pose.rotation * stretch.Inward(vertex.normal).Normalized(), vertex.uv, vertex.color,
                                vertex.surface});
    // An odd number of negative scales mirrors the mesh. Swapping the second and third corners
    // turns its triangles the right way out again.
    const bool isMirrored = pose.scale.x * pose.scale.y * pose.scale.z < 0;  // which turns triangles inside out
    const std::span<const uint32_t> corners = FirstPart(meshes[i]);
    for (size_t first = 0; first < corners.size(); first += 3)
      for (const size_t corner : {0, isMirrored ? 2 : 1, isMirrored ? 1 : 2})
        whole.indices.push_back(start + corners[first + corner]);
  }
  return whole;
}

/// Each vertex looks where the triangles around it do, the larger ones counting more.
static void RecalculateNormals(MeshData& mesh) {
  std::vector<Vector3> sums(mesh.vertices.size());
  for (size_t first = 0; first < mesh.indices.size(); first += 3) {
    const auto At = [&](size_t corner) { return mesh.vertices[mesh.indices[first + corner]].position; };
    // The cross product is as long as twice the triangle's area, so adding it before normalizing
    // gives the weighting.
    for (size_t corner = 0; corner < 3; ++corner)
      sums[mesh.indices[first + corner]] += Cross(At(1) - At(0), At(2) - At(0));
  }
  // A vertex that no remaining triangle uses has a zero sum and keeps its old normal.
  for (size_t i = 0; i < sums.size(); ++i)
    if (sums[i] != Vector3{}) mesh.vertices[i].normal = sums[i].Normalized();
}

MeshData& MeshModifier::RemoveFaces(MeshData& mesh, std::span<const Vector3> removalNormals) {
  const std::span<const uint32_t> corners = FirstPart(mesh);
  std::vector<uint32_t> kept;
  for (size_t first = 0; first < corners.size(); first += 3) {
    const std::span<const uint32_t> triangle = corners.subspan(first, 3);
    const auto LooksThere = [&](Vector3 way) {
      // Normals have to match a direction almost exactly, so the directions given should have
      // length 1.
      return std::ranges::all_of(triangle,
                                 [&](uint32_t i) { return (mesh.vertices[i].normal - way).Length() < 1e-5f; });
    };
    if (std::ranges::none_of(removalNormals, LooksThere)) kept.insert(kept.end(), triangle.begin(), triangle.end());
  }
  mesh.indices = std::move(kept);
  // The old ranges no longer fit the shortened index list.
  mesh.parts.clear();
  RecalculateNormals(mesh);
  return mesh;
}
