/*
 * Turns panels, spots, ribbon pieces and letters into quads of four corners. Add sets place,
 * colour, clip and a mask that hides nothing; its caller then overwrites what the shape needs, and
 * the fragment shader works out the outline. Four corners must go with one entry in textures, even
 * a null one, because quad n is read from corner 4n on.
 */
#include "engine/drawing/flat/Flat.h"

static constexpr float endless = 1e9f;  // half the size of a mask that masks nothing

static uint8_t Byte(float share) {
  return uint8_t(std::clamp(share, 0.f, 1.f) * 255 + 0.5f);
}

// The reference holds only until the next Add, which may move the vector. Places count from the
// eye so that floats stay precise far from the world's origin.
Flat::Vertex& Flat::Add(Vector3 point, Vector2 part, Color color, float glow) {
  Vertex& vertex = vertices.emplace_back();
  vertex.position = point - view.eye;
  vertex.part = part;
  vertex.half = {endless, endless};
  vertex.color = {Byte(color.r), Byte(color.g), Byte(color.b), Byte(color.a)};
  vertex.kind = {0, 0, Byte(glow), 0};
  if (clip) {
    const auto& [frame, area] = *clip;
    // Dividing by the squared length gives the sheet's own units: 4 m along a side 2 m long is 8 /
    // 4 = 2.
    const auto Along = [&](Vector3 side) { return Dot(point - frame.origin, side) / Dot(side, side); };
    const Vector2 away = Vector2{Along(frame.right), Along(frame.up)} - area.Centre(), half = area.Size() * 0.5f;
    vertex.clip = area.IsEmpty() ? Vector2{endless, endless} : Vector2{away.x / half.x, away.y / half.y};
  }
  return vertex;
}

void Flat::Panel(const Rect& area, const Paint& paint, float radius, float soft, float ring) {
  const auto [low, high] = area;
  PanelPart(area, {low, {high.x, low.y}, {low.x, high.y}, high}, paint, radius, soft, ring);
}

void Flat::PanelPart(const Rect& area, const std::array<Vector2, 4>& points, const Paint& paint, float radius,
                     float soft, float ring) {
  const Vector2 size = area.Size(), half = size * 0.5f;
  const bool isMasked = radius > 0 || soft > 0 || ring > 0;
  for (const Vector2 point : points) {
    // Measured on the whole area, so a part shows its own cut of the picture: x = 1 in an area
    // from 0 to 4 reads at 0.25.
    const Vector2 share{(point.x - area.low.x) / size.x, (point.y - area.low.y) / size.y};
    Vertex& vertex = Add({point, paint.part.low + paint.part.Size() * share, paint.color}, paint.glow);
    vertex.kind[3] = paint.isSilhouette ? 255 : 0;
    if (!isMasked) continue;
    vertex.inside = point - area.Centre();
    vertex.half = half;
    vertex.radius = std::min({radius, half.x, half.y});
    vertex.soft = soft;
    vertex.ring = ring;
  }
  textures.push_back(paint.texture);
}

// The mask is a box of half size 1 with radius 1, thus a circle. A core of 0.6 fades over the
// outer 0.4; soft stays above 0 because the shader takes 0 for a hard edge.
void Flat::Spot(Vector2 centre, Vector2 half, const Paint& paint, float core) {
  for (const Vector2 side : {Vector2{-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
    const Vector2 part = paint.part.Centre() + paint.part.Size() * side * 0.5f;
    Vertex& vertex = Add({centre + half * side, part, paint.color}, paint.glow);
    vertex.inside = side;
    vertex.half = {1, 1};
    vertex.radius = 1;
    vertex.soft = std::max(1 - core, 0.001f);
  }
  textures.push_back(paint.texture);
}

void Flat::Ribbon(const Edge& from, const Edge& to, const Texture* texture, float glow) {
  for (const Edge* edge : {&from, &to})
    for (const float side : {-1.f, 1.f}) {
      Vertex& vertex = Add(side < 0 ? edge->left : edge->right, {edge->place, 0.5f - side * 0.5f}, edge->color, glow);
      vertex.inside = {0, side};  // masked across its width, so that its sides are smooth
      vertex.half = {endless, 1};
    }
  textures.push_back(texture);
}

void Flat::Letter(const Corners& corners, const Texture* mask, float weight) {
  for (const Corner& corner : corners) {
    Vertex& vertex = Add(corner, 0);
    vertex.kind[1] = 255;
    // The shader adds this to the mask's distance: with 0.1 the edge lies where the mask holds
    // 0.4.
    vertex.soft = weight;
  }
  textures.push_back(mask);
}
