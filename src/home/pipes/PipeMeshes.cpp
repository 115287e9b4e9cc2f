/*
 * Builds the pipe meshes by sweeping: a list of hoops describes the way, and Sweep puts 24 points
 * on each and joins neighbouring hoops with triangles. Tube, Ring and Elbow differ in the hoops
 * they supply. The public functions keep their mesh in a static local, so it is built at the first
 * call and shared afterwards.
 */
#include "home/pipes/PipeMeshes.h"

#include "home/pipes/PipeSizes.h"

namespace {

/// One cut across a tube.
struct Hoop {
  Pose pose;
  float half;
  Vector2 normal{1, 0};  // outwards, and along the tube
};

constexpr float glassHalf = PipeSizes::bore + 0.3f, halfCell = PipeSizes::step / 2;

std::shared_ptr<Mesh> Sweep(const std::vector<Hoop>& hoops) {
  static constexpr float straight = 2.9f;  // half of each side; the rest is its corners
  static constexpr uint32_t perCorner = 6, around = 4 * perCorner;
  MeshData mesh;
  for (const Hoop& hoop : hoops)
    for (uint32_t i = 0; i < around; ++i) {
      // i / 6 picks the corner, a quarter turn further each time, and i % 6 walks its arc from 0
      // to 90 degrees in steps of 18. The flat sides arise between the last point of one corner
      // and the first of the next.
      const Quaternion quarter = Quaternion::About({0, 1, 0}, -90.f * float(i / perCorner));
      const float angle = pi / 2 * float(i % perCorner) / (perCorner - 1);
      const Vector3 out = quarter * Vector3{std::cos(angle), 0, std::sin(angle)};
      // The corner's centre lies 2.9 out on both axes and the rest of the half is its radius, so a
      // half of 3.5 gives a radius of 0.6. A half below 2.9 would turn the corners inside out.
      const Vector3 point = quarter * Vector3{straight, 0, straight} + out * (hoop.half - straight);
      mesh.vertices.push_back(
          {hoop.pose.Outward(point), hoop.pose.rotation * (out * hoop.normal.x + Vector3{0, hoop.normal.y, 0})});
    }
  for (uint32_t first = 0; first + around < mesh.vertices.size(); first += around)
    for (uint32_t i = 0; i < around; ++i) {
      // The modulo joins point 23 to point 0 and so closes the hoop.
      const uint32_t a = first + i, b = first + (i + 1) % around;
      for (const uint32_t index : {a, a + around, b, b, a + around, b + around}) mesh.indices.push_back(index);
    }
  return std::make_shared<Mesh>(std::move(mesh));
}

std::shared_ptr<Mesh> Tube(float to) {
  return Sweep({{{{0, -halfCell, 0}}, glassHalf}, {{{0, to, 0}}, glassHalf}});
}

/// Round at both ends, with its inside just below the bore, where it would flicker against a floor.
std::shared_ptr<Mesh> Ring(float halfLength, float radius) {
  static constexpr int perEnd = 6;
  std::vector<Hoop> hoops;
  for (int i = 0; i <= 2 * perEnd; ++i) {
    // Steps 0 to 5 round the upper end from outside to inside, 6 to 11 the lower end back to the
    // outside, and step 12 repeats step 0 to close the profile.
    const int end = i / perEnd % 2;
    const float angle = pi * (float(end) + float(i % perEnd) / (perEnd - 1));
    const Vector2 normal{std::cos(angle), std::sin(angle)};
    const float y = (end ? -1.f : 1.f) * (halfLength - radius) + normal.y * radius;
    hoops.push_back({{{0, y, 0}}, PipeSizes::bore + 0.06f + radius * (1 + normal.x), normal});
  }
  return Sweep(hoops);
}

}  // namespace

Pose PipeMeshes::OnElbow(float share) {
  const float angle = pi / 2 * share;
  const Vector3 inside{0, std::sin(angle), std::cos(angle)}, ahead{0, -std::cos(angle), std::sin(angle)};
  // The bend's centre is at (0, 1, 1) half cells. Share 0 lies at y = 1 looking down y, and share
  // 1 at z = 1 looking up z, both on the faces of the cell.
  return {(Vector3{0, 1, 1} - inside) * halfCell, Quaternion::Looking(inside, ahead)};
}

PipeMeshes::Shared PipeMeshes::Straight() {
  static const auto mesh = Tube(halfCell);
  return mesh;
}

PipeMeshes::Shared PipeMeshes::Long() {
  // From half a cell behind the origin to one and a half ahead, which covers its own cell and the
  // next.
  static const auto mesh = Tube(halfCell + PipeSizes::step);
  return mesh;
}

PipeMeshes::Shared PipeMeshes::Elbow() {
  static const auto mesh = [] {
    static constexpr int bends = 10;
    std::vector<Hoop> hoops;
    // Eleven hoops, 9 degrees apart.
    for (int i = 0; i <= bends; ++i) hoops.push_back({OnElbow(float(i) / bends), glassHalf});
    return Sweep(hoops);
  }();
  return mesh;
}

PipeMeshes::Shared PipeMeshes::Collar() {
  static const auto mesh = Ring(0.7f, 0.42f);
  return mesh;
}

PipeMeshes::Shared PipeMeshes::Mouth() {
  static const auto mesh = Ring(1.3f, 0.5f);
  return mesh;
}
