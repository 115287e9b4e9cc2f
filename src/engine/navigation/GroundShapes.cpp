#include "engine/navigation/GroundShapes.h"

#include <bit>

void GroundShapes::AddBox(const Pose& pose, const Box& box, bool isWalkable) {
  std::vector<Vector3> points;
  for (int i = 0; i < 8; ++i)
    points.push_back(box.centre + box.half * Vector3{i & 1 ? 1.f : -1.f, i & 2 ? 1.f : -1.f, i & 4 ? 1.f : -1.f});

  const bool isUpright = std::abs((pose.rotation * Vector3{0, 1, 0}).y) > 0.9999f;
  if (isUpright) {
    for (Vector3& point : points) point = pose.Outward(point);
    const auto [low, high] = std::minmax(points[0].y, points[2].y);
    blocks.push_back({{points[0], points[1], points[5], points[4]}, low, high, isWalkable});
    return;
  }
  static const std::vector<uint32_t> faces{0, 3, 1, 0, 2, 3, 4, 5, 7, 4, 7, 6, 0, 1, 5, 0, 5, 4,
                                           2, 6, 7, 2, 7, 3, 0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5};
  AddMesh(pose, points, faces, isWalkable);
}

void GroundShapes::AddMesh(const Pose& pose, const std::vector<Vector3>& points, const std::vector<uint32_t>& indices,
                           bool isWalkable) {
  const int first = int(corners.size());
  for (const Vector3& point : points) corners.push_back(pose.Outward(point));
  const bool isMirrored = pose.scale.x * pose.scale.y * pose.scale.z < 0;
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    const int a = first + int(indices[i]), b = first + int(indices[i + 1]), c = first + int(indices[i + 2]);
    triangles.push_back({{a, isMirrored ? c : b, isMirrored ? b : c}, isWalkable});
  }
}

void GroundShapes::Add(const GroundShapes& other) {
  const int first = int(corners.size());
  blocks.insert(blocks.end(), other.blocks.begin(), other.blocks.end());
  corners.insert(corners.end(), other.corners.begin(), other.corners.end());
  for (Triangle triangle : other.triangles) {
    for (int& corner : triangle.corners) corner += first;
    triangles.push_back(triangle);
  }
}

Box GroundShapes::Bounds() const {
  Vector3 low{INFINITY, INFINITY, INFINITY}, high = -low;
  const auto Include = [&](Vector3 point) {
    low = Least(low, point);
    high = Most(high, point);
  };
  for (const Block& block : blocks)
    for (const Vector3& corner : block.corners) {
      Include({corner.x, block.low, corner.z});
      Include({corner.x, block.high, corner.z});
    }
  for (const Vector3& corner : corners) Include(corner);
  return Box::FromCorners(low, high);
}

void GroundShapes::MoveBy(Vector3 way) {
  for (Vector3& corner : corners) corner += way;
  for (Block& block : blocks) {
    for (Vector3& corner : block.corners) corner += way;
    block.low += way.y;
    block.high += way.y;
  }
}

uint64_t GroundShapes::Fingerprint() const {
  uint64_t print = 0xcbf29ce484222325;
  const auto Mix = [&](uint32_t value) {
    print = (print ^ value) * 0x100000001b3;
    print ^= print >> 29;
  };
  const auto MixPoint = [&](Vector3 point) {
    for (float number : {point.x, point.y, point.z}) Mix(std::bit_cast<uint32_t>(number));
  };
  for (const Block& block : blocks) {
    for (const Vector3& corner : block.corners) MixPoint(corner);
    MixPoint({block.low, block.high, float(block.isWalkable)});
  }
  for (const Vector3& corner : corners) MixPoint(corner);
  for (const Triangle& triangle : triangles) {
    for (int corner : triangle.corners) Mix(corner);
    Mix(triangle.isWalkable);
  }
  return print;
}
