/*
 * Works out boxes and rounded shapes as single unbroken strokes, and shows strokes in the world
 * for a while. The Stroke functions only reckon points; DrawLine turns points into an object of
 * their own that removes itself. Drawing a box joins the two steps.
 */
#include "core/developer/DebugUtil.h"

#include "core/space/BoundingBoxComponent.h"
#include "engine/drawing/flat/Line.h"

/// Game time stands still in a pause, so lines for one picture go by pictures.
static Routine RemoveAfterPicture(Line& line) {
  co_await EndOfFrame();
  line.object->Remove();
}

void DebugUtil::DrawLine(World& world, std::vector<Vector3> points, Color color, float duration) {
  // The first point becomes the object's position, so there has to be one.
  if (points.empty()) return;
  const Ref<Object> lines = world.Make("Debug lines");
  lines->SetPosition(points.front());
  const Ref<Line> line = lines->Add<Line>();
  line->points = std::move(points);
  line->startColor = line->endColor = color;
  line->startWidth = line->endWidth = 0.08f;
  // A duration of zero or less means one picture.
  if (duration > 0) line->CallIn(duration, [lines] { lines->Remove(); });
  else line->Run(RemoveAfterPicture(*line));
}

// Three edges meet at each corner, so no unbroken line can follow each edge just once: 16 strokes
// cover the 12 edges, four of them twice. Corner 5 is 4 + 1, thus high in x and z and low in y.
std::vector<Vector3> DebugUtil::StrokeAlongEdges(const Box& box) {
  // A corner's bits say on which side it is: x, y, z.
  static constexpr int stroke[] = {0, 1, 3, 2, 0, 4, 5, 1, 3, 7, 6, 2, 0, 4, 6, 7, 5};
  std::vector<Vector3> points;
  for (const int corner : stroke)
    points.push_back(box.centre + Vector3{corner & 1 ? box.half.x : -box.half.x, corner & 2 ? box.half.y : -box.half.y,
                                          corner & 4 ? box.half.z : -box.half.z});
  return points;
}

std::vector<Vector3> DebugUtil::StrokeAround(Vector3 centre, float radius, Vector3 halfSpine) {
  // Each ring goes on for a quarter more, to where the next one begins.
  static constexpr Vector3 axes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 0, 0}};
  // Eight steps a quarter make 41 points a ring, 123 in all.
  static constexpr int quarter = 8;
  std::vector<Vector3> points;
  for (int ring = 0; ring < 3; ++ring)
    for (int i = 0; i <= 5 * quarter; ++i) {
      const float angle = float(i) / quarter * pi / 2;
      const Vector3 out = axes[ring] * std::cos(angle) + axes[ring + 1] * std::sin(angle);
      // Moves each half of a ring to its end of the spine, which gives a capsule, or a sphere for
      // a zero spine. The small margin keeps rounding from flipping points that lie square to the
      // spine.
      points.push_back(centre + out * radius + halfSpine * (Dot(out, halfSpine) < -1e-4f ? -1.f : 1.f));
    }
  return points;
}

void DebugUtil::DrawBox(World& world, const Box& box, Color color, float duration) {
  DrawLine(world, StrokeAlongEdges(box), color, duration);
}

void DebugUtil::DrawBox(BoundingBoxComponent& box) {
  // Brings the box up to date before it is read below.
  box.ForceUpdateBoundingBox();
  DrawBox(box.object->world, box.CurrentBox(), red, 5);
}

void BoundingBoxComponent::DebugDrawBox(const Box& shown, std::optional<Color> color, bool force) {
  if (!force && !debugVis && !debugVisIndividual) return;
  const Color look = color.value_or(isSearching ? DebugUtil::red : DebugUtil::blue);
  // Boxes of a search stay for 4 seconds; others last one picture.
  const float duration = isSearching ? 4 : 0;
  DebugUtil::DrawBox(object->world, shown, look, duration);
  // Without offsets the second box would only cover the first.
  if (containmentOffset != Vector3{} || containmentCenterOffset != Vector3{})
    DebugUtil::DrawBox(object->world, {shown.centre + containmentCenterOffset, shown.half + containmentOffset}, look,
                       duration);
}
