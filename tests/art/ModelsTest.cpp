/*
 * Checks the shipped meshes as data, without drawing them. One test walks through the models and
 * measures size, winding, normals and bone weights; the other compares each simplified solid with
 * the model at the same relative path. Both read through Load, which reports a damaged file and
 * lets the test go on with an empty mesh.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/drawing/meshes/MeshData.h"
#include "engine/resources/Resources.h"

namespace {

using std::filesystem::path;

const path folder = Resources::roots.back() / "Models", solids = Resources::roots.back() / "Solids";

std::vector<path> AllMeshes() {
  std::vector<path> all;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.path().extension() == ".mesh") all.push_back(entry.path());
  return all;
}

MeshData Load(const path& file) {
  std::ifstream stream(file, std::ios::binary);
  const std::string bytes{std::istreambuf_iterator<char>(stream), {}};
  const std::optional<MeshData> mesh = MeshData::FromBytes(bytes);
  EXPECT_TRUE(mesh) << "damaged";
  return mesh.value_or(MeshData{});
}

TEST(Models, AreSoundAndLight) {
  const std::vector<path> all = AllMeshes();
  // Without this, an empty folder would pass with nothing checked.
  EXPECT_GT(all.size(), 60u);
  for (const path& file : all) {
    // The first folder below the models: "Show/a.mesh" gives "Show".
    const path kind = *file.lexically_relative(folder).begin();
    if (kind == "Icons") continue;  // they are only photographed
    SCOPED_TRACE(file.filename());
    const MeshData mesh = Load(file);
    ASSERT_FALSE(mesh.parts.empty());
    // The closing show has the screen to itself; all else shares it with a whole home.
    EXPECT_LT(mesh.parts[0].count / 3, kind == "Show" ? 12000u : 2500u) << "triangles";

    float area = 0, wrong = 0;
    for (uint32_t i = 0; i < mesh.parts[0].count; i += 3) {
      const MeshData::Vertex &a = mesh.vertices[mesh.indices[i]], &b = mesh.vertices[mesh.indices[i + 1]],
                             &c = mesh.vertices[mesh.indices[i + 2]];
      // Its length is twice the triangle's area. Both sums carry the same factor, so their ratio
      // is not affected.
      const Vector3 across = Cross(b.position - a.position, c.position - a.position);  // outwards in our winding
      area += across.Length();
      // A triangle counts as wrong when its winding disagrees with the sum of its corners'
      // normals.
      if (Dot(across, a.normal + b.normal + c.normal) < 0) wrong += across.Length();
    }
    // Measured by area, so a few tiny slivers may be turned. A mesh without any area fails too, as
    // 0 is not less than 0.
    EXPECT_LT(wrong, 0.02f * area) << "triangles that face inwards";
    for (const MeshData::Vertex& vertex : mesh.vertices) {
      ASSERT_NEAR(vertex.normal.Length(), 1, 1e-3f);
      // The four weights are bytes that share out exactly 255.
      ASSERT_EQ(vertex.weight[0] + vertex.weight[1] + vertex.weight[2] + vertex.weight[3], 255);
    }
  }
}

TEST(Models, HaveSolidsThatFit) {
  for (const auto& entry : std::filesystem::recursive_directory_iterator(solids)) {
    if (!entry.is_regular_file()) continue;
    SCOPED_TRACE(entry.path());
    const MeshData solid = Load(entry.path());
    EXPECT_LT(solid.indices.size() / 3, 300u) << "triangles";
    const Box own = solid.Bounds(), model = Load(folder / entry.path().lexically_relative(solids)).Bounds();
    // The boxes are compared corner by corner, so a solid that is shifted fails as well as one of
    // the wrong size.
    EXPECT_LT((own.Low() - model.Low()).Length(), 0.3f);
    EXPECT_LT((own.High() - model.High()).Length(), 0.3f);
  }
}

}  // namespace
