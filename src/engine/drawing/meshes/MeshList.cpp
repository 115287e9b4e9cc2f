/*
 * Writes down what the shaders read for the meshes of a view: the places of bones or copies, and
 * the look of each material. Add either opens a new Place block with one item for each drawn part,
 * or lets AddCopy put a solid mesh without bones into an item that it shares with others. Items
 * know their blocks by row number, because the rows may move in memory while they grow. They keep
 * bare pointers to mesh and material, so both must outlive the list's use.
 */
#include "engine/drawing/meshes/MeshList.h"

#include <utility>

// In std140 an array of vec4 has no gaps, so it matches Row one to one. The 96 must stay 3 *
// mostPlaces, and the order in Surface is the order in which AddItem pushes its rows.
const char MeshList::blocks[] = R"(
layout(std140) uniform Place {
  vec4 puff;       // along the normals
  vec4 bones[96];  // three rows for each bone or copy: from the mesh at rest to the place as seen from the eye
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
  // Rounds up to a multiple of 16 rows: 19 rows become 32, and 32 stay 32.
  rows.resize((rows.size() + rowStep - 1) / rowStep * rowStep);
  return rows.size();
}

static bool IsMirrored(const Pose& pose) {
  return pose.scale.x * pose.scale.y * pose.scale.z < 0;
}

size_t MeshList::AddPlaceBlock(const Material& material, size_t places) {
  const size_t block = BeginBlock();
  rows.resize(block + 1 + 3 * places);
  rows[block] = {material.thickness, 0, 0, 0};
  return block;
}

void MeshList::SetPlace(size_t block, size_t index, const Pose& bone, Vector3 rest) {
  const Vector3 x = bone.rotation * Vector3{bone.scale.x, 0, 0}, y = bone.rotation * Vector3{0, bone.scale.y, 0},
                z = bone.rotation * Vector3{0, 0, bone.scale.z};
  // Taking the bone's place at rest off here lets the shader use vertices as they are. With scale
  // 2, the bone at x = 10, the eye at 4 and the rest at 1, origin.x is 10 - 4 - 2 = 4; a vertex at
  // 1 then lands at 2 + 4 = 6, where the bone is as seen from the eye.
  const Vector3 origin = bone.position - view.eye - x * rest.x - y * rest.y - z * rest.z;
  Row* const three = &rows[block + 1 + 3 * index];
  three[0] = {x.x, y.x, z.x, origin.x};
  three[1] = {x.y, y.y, z.y, origin.y};
  three[2] = {x.z, y.z, z.z, origin.z};
}

void MeshList::AddItem(const Mesh& mesh, size_t part, const Material& material, size_t place, const Pose& pose,
                       const Wear& wear) {
  const bool isLabel = (part > 0 && material.texture) || material.isSeeThrough;
  const bool isSeeThrough = isLabel || material.color.a < 1;
  const int usualQueue = isSeeThrough ? 3000 : 2000;
  const Vector2 tiling = wear.tiling.value_or(material.tiling), offset = wear.offset.value_or(material.offset);
  const auto& [r, g, b, a] = material.emission;
  // BeginBlock pads the rows here, so the five pushes below must follow before another block
  // begins.
  items.push_back({&mesh, &material, part, place, BeginBlock(), wear.sortingOrder,
                   material.queue ? material.queue : usualQueue, view.Depth(pose.position), IsMirrored(pose),
                   isSeeThrough, role.isSeen, role.castsShadow, role.owner});
  rows.push_back({material.color.r, material.color.g, material.color.b, material.color.a});
  rows.push_back({r, g, b, float(isLabel)});
  rows.push_back({material.metal, material.gloss, material.creaseDepth, material.secondCreaseDepth});
  rows.push_back({tiling.x, tiling.y, offset.x, offset.y});
  rows.push_back({material.tile, float(!material.repeats), float(wear.showsShadows), 0});
}

void MeshList::AddCopy(const Mesh& mesh, const Material& material, const Pose& pose, const Wear& wear) {
  // An item holds these four flags once for all its copies, so meshes that differ in one of them
  // need separate items.
  const int manner = role.isSeen | role.castsShadow << 1 | wear.showsShadows << 2 | IsMirrored(pose) << 3;
  Batch& batch = batches[{&mesh, &material, manner}];
  // The first item has room for (16 - 1) / 3 = 5 copies, the sixth copy opens an item for 32, and
  // the 38th opens another.
  if (batch.room == 0) {
    // Most things stand alone, so the first item gets only the room that the smallest block has anyway.
    batch.room = std::exchange(batch.isFirst, false) ? (rowStep - 1) / 3 : mostPlaces;
    batch.item = items.size();
    AddItem(mesh, 0, material, AddPlaceBlock(material, batch.room), pose, wear);
    // AddItem leaves the count at 1, but no place is filled yet; below, the count is also the next
    // free index.
    items.back().copies = 0;
  }
  --batch.room;
  Item& item = items[batch.item];
  SetPlace(item.place, item.copies++, pose, {});
  item.depth = std::min(item.depth, view.Depth(pose.position));
}

void MeshList::Add(const Mesh& mesh, std::span<const Pose> bones, const Wear& wear) {
  // Being shared, it gives all meshes without a material the same address, by which their copies
  // find each other.
  static const Material plain;
  const auto MaterialOf = [&](size_t part) -> const Material* {
    if (part < wear.materials.size() && wear.materials[part]) return wear.materials[part].get();
    return part == 0 ? &plain : nullptr;
  };
  ++meshCount;
  const Material& skin = *MaterialOf(0);
  const std::vector<MeshData::Bone>& atRest = mesh.Data().bones;
  const bool isSolid = !skin.isSeeThrough && skin.color.a >= 1 && !skin.hidesInside;
  // Tiling and offset go into the Surface block, of which joined copies have just one.
  const bool isSimple = atRest.empty() && wear.materials.size() <= 1 && !wear.tiling && !wear.offset;
  if (role.joinsCopies && isSolid && isSimple) return AddCopy(mesh, skin, bones[0], wear);

  // The parts share this block and with it the thickness of the skin, which keeps labels exactly
  // on it.
  const size_t place = AddPlaceBlock(skin, bones.size());
  for (size_t i = 0; i < bones.size(); ++i) SetPlace(place, i, bones[i], atRest.empty() ? Vector3{} : atRest[i].from);
  for (size_t part = 0; part < mesh.PartCount(); ++part)
    if (const Material* worn = MaterialOf(part)) AddItem(mesh, part, *worn, place, bones[0], wear);
}
