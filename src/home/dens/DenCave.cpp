#include <numbers>

#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Template.h"

/// Shows the inside of a den: one skin of earth around all its chambers. It is seen only from within, so the camera
/// looks through whatever wall is in its way. All of every chamber must be in sight of the middle.
class DenCave : public Component {
 public:
  void Created() override {
    const std::vector<float> outline = Outline();
    for (const Ring& ring : rings)
      for (int step = 0; step < steps; ++step) AddVertex(ring, step, outline[step]);
    for (uint32_t ring = 0; ring + 1 < std::size(rings); ++ring)
      for (uint32_t step = 0; step < steps; ++step) {
        const uint32_t here = ring * steps + step, next = ring * steps + (step + 1) % steps;
        AddTriangle(here, here + steps, next + steps);
        AddTriangle(here, next + steps, next);
      }
    for (MeshData::Vertex& vertex : skin.vertices) vertex.normal = vertex.normal.Normalized();

    const auto renderer = object->Add<MeshRenderer>();
    renderer->mesh = std::make_shared<Mesh>(std::move(skin));
    renderer->materials = {std::make_shared<Material>()};
    renderer->castsShadows = false;
  }

 private:
  /// A line all around the cave.
  struct Ring {
    float share, bulge, height;  // of the way to the wall; metres beyond that; metres above the floor
    std::array<uint8_t, 4> color;
    uint8_t glow;
  };
  static constexpr int steps = 120;
  static constexpr Ring rings[] = {{0, 0, 0, {190, 142, 98, 255}, 10},       {0.5f, 0, 0, {178, 130, 90, 255}, 10},
                                   {0.85f, 0, 0, {154, 110, 80, 255}, 10},   {1, 0, 0, {130, 90, 70, 255}, 10},
                                   {1, 0.6f, 0.35f, {128, 88, 68, 255}, 30}, {1, 1, 1.3f, {166, 118, 84, 255}, 50},
                                   {1, 1.1f, 2.6f, {184, 132, 90, 255}, 55}, {1, 1, 3, {150, 102, 76, 255}, 55},
                                   {1, 0.9f, 4.2f, {162, 112, 80, 255}, 55}, {1, 0.7f, 4.6f, {126, 86, 68, 255}, 55},
                                   {1, 0.2f, 6, {110, 76, 64, 255}, 50},     {0.88f, 0, 7.4f, {74, 51, 54, 255}, 45},
                                   {0.55f, 0, 8.6f, {58, 40, 46, 255}, 40},  {0, 0, 9, {58, 40, 46, 255}, 40}};

  static float AngleOf(int step) { return float(step) * 2 * std::numbers::pi_v<float> / steps; }
  static Vector3 DirectionOf(int step) { return {std::sin(AngleOf(step)), 0, std::cos(AngleOf(step))}; }

  /// How far it is to the wall in each direction, with the corners worn round.
  std::vector<float> Outline() const {
    static constexpr float stride = 0.1f;
    std::vector<float> outline(steps);
    const auto IsDug = [&](Vector3 point) {
      return std::ranges::any_of(chambers, [&](const Box& chamber) {
        const Vector3 away = point - chamber.centre;
        return std::abs(away.x) <= chamber.half.x && std::abs(away.z) <= chamber.half.z;
      });
    };
    for (int step = 0; step < steps; ++step)
      while (IsDug(DirectionOf(step) * outline[step])) outline[step] += stride;
    for (int pass = 0; pass < 5; ++pass) {
      const std::vector<float> rough = outline;
      for (int step = 0; step < steps; ++step)
        outline[step] = (rough[(step + steps - 1) % steps] + 2 * rough[step] + rough[(step + 1) % steps]) / 4;
    }
    return outline;
  }

  void AddVertex(const Ring& ring, int step, float wall) {
    const float angle = AngleOf(step), lumpiness = std::min({ring.height, ring.share, 1.f}) * 0.25f;
    const float out = std::sin(angle * 13 + ring.height * 1.7f),
                up = std::sin(angle * 7) + std::sin(angle * 11 + 1) / 2;
    MeshData::Vertex& vertex = skin.vertices.emplace_back();
    vertex.position = DirectionOf(step) * (wall * ring.share + ring.bulge + out * lumpiness);
    vertex.position.y = ring.height + up * lumpiness * 0.8f;
    vertex.normal = {0, ring.height == 0 ? 0.001f : -0.001f, 0};  // for the poles, whose triangles may have no area
    vertex.color = ring.color;
    vertex.surface = {255, 8, 0, ring.glow};
  }

  void AddTriangle(uint32_t a, uint32_t b, uint32_t c) {
    const Vector3 corner = skin.vertices[a].position;
    const Vector3 normal = Cross(skin.vertices[b].position - corner, skin.vertices[c].position - corner);
    for (const uint32_t index : {a, b, c}) {
      skin.indices.push_back(index);
      skin.vertices[index].normal += normal;
    }
  }

  std::vector<Box> chambers;  // their heights do not count
  FIELDS(chambers)

  MeshData skin;
};
COMPONENT(DenCave)
