#include "engine/drawing/meshes/MeshList.h"

const char MeshList::blocks[] = R"(
layout(std140) uniform Place {
  vec4 puff;       // along the normals
  vec4 bones[96];  // three rows for each: from the mesh at rest to the place as seen from the eye
};
layout(std140) uniform Surface {
  vec4 color;
  vec4 emission;  // and whether it is a label, through which what lies below may show
  vec4 finish;    // metal, gloss, depth of both creases
  vec4 tiling;    // how often, from where
  vec4 fit;       // size of free tiles, whether the texture shows only once, whether shadows fall on it
};
)";

size_t MeshList::BeginBlock() {
  rows.resize((rows.size() + rowStep - 1) / rowStep * rowStep);
  return rows.size();
}

void MeshList::Add(const Mesh& mesh, std::span<const Pose> bones, const Wear& wear) {
  static const Material plain;
  const auto MaterialOf = [&](size_t part) -> const Material* {
    if (part < wear.materials.size() && wear.materials[part]) return wear.materials[part].get();
    return part == 0 ? &plain : nullptr;
  };
  const size_t place = BeginBlock();
  rows.push_back({MaterialOf(0)->thickness, 0, 0, 0});
  for (size_t i = 0; i < bones.size(); ++i) {
    const Pose& bone = bones[i];
    const Vector3 x = bone.rotation * Vector3{bone.scale.x, 0, 0}, y = bone.rotation * Vector3{0, bone.scale.y, 0},
                  z = bone.rotation * Vector3{0, 0, bone.scale.z};
    const Vector3 rest = mesh.Data().bones.empty() ? Vector3{} : mesh.Data().bones[i].from;
    const Vector3 origin = bone.position - view.eye - x * rest.x - y * rest.y - z * rest.z;
    rows.push_back({x.x, y.x, z.x, origin.x});
    rows.push_back({x.y, y.y, z.y, origin.y});
    rows.push_back({x.z, y.z, z.z, origin.z});
  }
  const Pose& first = bones[0];
  for (size_t part = 0; part < mesh.PartCount(); ++part) {
    const Material* worn = MaterialOf(part);
    if (!worn) continue;
    const Material& material = *worn;
    const bool isLabel = (part > 0 && material.texture) || material.isSeeThrough;
    const bool isSeeThrough = isLabel || material.color.a < 1;
    const Vector2 tiling = wear.tiling.value_or(material.tiling), offset = wear.offset.value_or(material.offset);
    const auto& [r, g, b, a] = material.emission;
    items.push_back({&mesh, &material, part, place, BeginBlock(), wear.sortingOrder,
                     material.queue ? material.queue
                     : isSeeThrough ? 3000
                                    : 2000,
                     view.Depth(first.position), first.scale.x * first.scale.y * first.scale.z < 0, isSeeThrough});
    rows.push_back({material.color.r, material.color.g, material.color.b, material.color.a});
    rows.push_back({r, g, b, float(isLabel)});
    rows.push_back({material.metal, material.gloss, material.creaseDepth, material.secondCreaseDepth});
    rows.push_back({tiling.x, tiling.y, offset.x, offset.y});
    rows.push_back({material.tile, float(!material.repeats), float(wear.showsShadows), 0});
  }
}
