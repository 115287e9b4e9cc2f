/*
 * Turns a shape into bytes and back, and finds its bounds. The bytes are a mark followed by five
 * lists, each a 32-bit count and then its items as they lie in memory. ToBytes and FromBytes must
 * name the lists in the same order, and a change to the layout of an item changes the format.
 * FromBytes also checks that indices, parts and bones point at something that is there.
 */
#include "engine/drawing/meshes/MeshData.h"

#include <cstring>

static constexpr char mark[] = "MESH1";
static constexpr uint32_t mostItems = 1 << 24;

Box MeshData::Bounds() const {
  if (vertices.empty()) return {};
  // Starting from a vertex rather than from zero keeps the origin out of the box when the shape
  // lies away from it.
  Vector3 low = vertices[0].position, high = low;
  for (const Vertex& vertex : vertices) {
    low = Least(low, vertex.position);
    high = Most(high, vertex.position);
  }
  return Box::FromCorners(low, high);
}

namespace {

template <class Item>
void Put(std::string& bytes, const std::vector<Item>& items) {
  const uint32_t count = uint32_t(items.size());
  bytes.append(reinterpret_cast<const char*>(&count), sizeof count);
  bytes.append(reinterpret_cast<const char*>(items.data()), count * sizeof(Item));
}

// Takes one list off the front of the bytes. The count is checked against the limit and the bytes
// left before resize, so a damaged one cannot claim a huge amount of memory.
template <class Item>
bool Take(std::string_view& bytes, std::vector<Item>& items) {
  uint32_t count;
  if (bytes.size() < sizeof count) return false;
  std::memcpy(&count, bytes.data(), sizeof count);
  bytes.remove_prefix(sizeof count);
  if (count > mostItems || bytes.size() < count * sizeof(Item)) return false;
  items.resize(count);
  if (count) std::memcpy(static_cast<void*>(items.data()), bytes.data(), count * sizeof(Item));
  bytes.remove_prefix(count * sizeof(Item));
  return true;
}

// A Bone's name is a std::string and cannot be stored as raw memory, so the ends and the names go
// into separate lists.
struct BoneEnds {
  Vector3 from, to;
};

}  // namespace

std::string MeshData::ToBytes() const {
  std::string bytes = mark, names;
  std::vector<BoneEnds> ends;
  for (const Bone& bone : bones) {
    // The line break ends a name, so a name must not contain one.
    names += bone.name + "\n";
    ends.push_back({bone.from, bone.to});
  }
  Put(bytes, vertices);
  Put(bytes, indices);
  Put(bytes, parts);
  Put(bytes, ends);
  Put(bytes, std::vector<char>(names.begin(), names.end()));
  return bytes;
}

std::optional<MeshData> MeshData::FromBytes(std::string_view bytes) {
  MeshData mesh;
  std::vector<BoneEnds> ends;
  std::vector<char> names;
  if (!bytes.starts_with(mark)) return std::nullopt;
  bytes.remove_prefix(std::strlen(mark));
  if (!Take(bytes, mesh.vertices) || !Take(bytes, mesh.indices) || !Take(bytes, mesh.parts) || !Take(bytes, ends) ||
      !Take(bytes, names))
    return std::nullopt;

  std::string_view rest(names.data(), names.size());
  for (const BoneEnds& bone : ends) {
    const size_t end = rest.find('\n');
    if (end == rest.npos) return std::nullopt;
    mesh.bones.push_back({std::string(rest.substr(0, end)), bone.from, bone.to});
    rest.remove_prefix(end + 1);
  }
  for (const uint32_t index : mesh.indices)
    if (index >= mesh.vertices.size()) return std::nullopt;
  for (const Part& part : mesh.parts)
    if (uint64_t(part.first) + part.count > mesh.indices.size()) return std::nullopt;
  for (const Vertex& vertex : mesh.vertices)
    for (const uint8_t bone : vertex.bone)
      if (bone && bone >= mesh.bones.size()) return std::nullopt;
  return mesh;
}
